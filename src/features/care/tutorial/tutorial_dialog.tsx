import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { TutorialContentData } from '../../../api/care/tutorial_repository'
import { launchUrl } from '../../../state/launch_url'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { CloseButtonWidget } from '../../../ui/close_button'
import { showDialog } from '../../../ui/dialogs/dialog_stack'
import { Markdown } from '../../../ui/markdown'
import { Pager } from '../../../ui/pager/pager'
import { PagerBar } from '../../../ui/pager/pager_bar'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { AppImageWidget } from '../../../ui/pictures/app_image'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { TutorialDialogBloc, TutorialDialogLoaded, ViewTutorial } from './tutorial_dialog_bloc'
import { tutorialIcons } from './tutorial_icons'

interface TutorialDialogProps {
  /** If false, the server decides whether the user sees the tutorial. */
  readonly openFromHeaderButton: boolean
  readonly close: () => void
}

export function showTutorialDialog({ openFromHeaderButton = true } = {}): Promise<void> {
  return showDialog<void>((close) => <TutorialDialog openFromHeaderButton={openFromHeaderButton} close={close} />, {
    testID: 'tutorial_dialog',
  })
}

function TutorialDialog({ openFromHeaderButton, close }: TutorialDialogProps) {
  const bloc = useBloc(() => new TutorialDialogBloc())
  const { status, errorMessage, pages, canViewTutorial } = useBlocState(bloc, (state) => state)
  const { height } = useWindowDimensions()
  const { t } = useTranslation()
  const load = () => bloc.add(new TutorialDialogLoaded({ openFromHeaderButton }))
  useEffect(() => bloc.add(new TutorialDialogLoaded({ openFromHeaderButton })), [bloc, openFromHeaderButton])
  useBlocListener(bloc, (_, { alreadyViewTutorial }) => alreadyViewTutorial && close())
  return (
    <View style={{ height: Math.min(height * 0.9, Math.max(height * 0.7, 460)) }}>
      <View style={styles.header}>
        <Text kind="headline" isHeader style={styles.title}>
          {t('carePage.header.findOut')}
        </Text>
        <CloseButtonWidget onPress={close} />
      </View>
      {canViewTutorial === false ? (
        <EmptyContent text={t('carePage.tutorial.cannotView')} />
      ) : (
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          onReload={load}
          data={pages.length > 0 ? pages : undefined}
        >
          {(loaded) => (
            <Pages pages={loaded} onFinish={() => (openFromHeaderButton ? close() : bloc.add(new ViewTutorial()))} />
          )}
        </LoadedContent>
      )}
    </View>
  )
}

interface PagesProps {
  readonly pages: readonly TutorialContentData[]
  readonly onFinish: () => void
}

function Pages({ pages, onFinish }: PagesProps) {
  const { t } = useTranslation()
  const [width, setWidth] = useState(0)
  const [index, setIndex] = useState(0)
  return (
    <View style={styles.pages} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Pager width={width} index={index} onSwipe={setIndex}>
        {pages.map((page, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the server's pages have no ids
          <Content key={index} page={page} />
        ))}
      </Pager>
      <PagerBar
        index={index}
        count={pages.length}
        onPrevious={() => setIndex(index - 1)}
        onNext={() => (index < pages.length - 1 ? setIndex(index + 1) : onFinish())}
        lastLabel={t('tutorialFinishButton')}
      />
    </View>
  )
}

function Content({ page: { image, content } }: { readonly page: TutorialContentData }) {
  // On low screens, a large picture would leave no space for the text.
  const size = Math.min(200, useWindowDimensions().height / 5)
  return (
    <ScrollView tabIndex={0} contentContainerStyle={styles.content}>
      <View style={styles.picture}>
        <AppImageWidget url={image} width={size} height={size} />
      </View>
      {content && (
        <Markdown
          text={content.replaceAll('::enter::', '\n')}
          color="textSoft"
          icons={tutorialIcons}
          onLink={launchUrl}
        />
      )}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m, paddingLeft: space.l },
  title: { flex: 1 },
  pages: { flex: 1 },
  content: { padding: space.l, paddingTop: space.s, gap: space.s },
  picture: { alignItems: 'center' },
})
