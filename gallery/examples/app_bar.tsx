import type { ReactNode } from 'react'
import { View } from 'react-native'
import { NotificationSummaryBloc } from '../../src/state/notification_summary_bloc'
import {
  BuyNowButton,
  CartFloatingButton,
  ChangeLanguageActionWidget,
  MyQRCodeButton,
  NotificationActionWidget,
  SignInButton,
  SwitchProfileBarWidget,
  UnlockYourDNAButtonWidget,
} from '../../src/ui/pages/app_bar_actions'
import { Page } from '../../src/ui/pages/page'
import { colors, space } from '../../src/ui/theme'

function Bell({ unread }: { readonly unread: number }) {
  const bloc = new NotificationSummaryBloc()
  bloc.setProfileNotifications(unread)
  return <NotificationActionWidget summaryBloc={bloc} />
}

const Row = ({ children }: { readonly children: ReactNode }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.m, padding: space.m }}>{children}</View>
)

export const Actions = () => (
  <Page title="Velmor" actions={<ChangeLanguageActionWidget />} style={{ backgroundColor: colors.primarySoft }}>
    <Row>
      {[0, 1, 12, 345, 1234].map((unread) => (
        <Bell key={unread} unread={unread} />
      ))}
    </Row>
    <Row>
      <SignInButton />
      <SwitchProfileBarWidget summaryBloc={new NotificationSummaryBloc()} />
      <BuyNowButton onTap={() => {}} />
      <CartFloatingButton onPressed={() => {}} />
      <MyQRCodeButton onPressed={() => {}} />
    </Row>
    <Row>
      <UnlockYourDNAButtonWidget source="gallery" onPressed={() => {}} />
    </Row>
  </Page>
)
