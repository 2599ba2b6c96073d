import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { BottomBar } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { ChoiceList } from '../../../ui/row'
import { Text } from '../../../ui/text'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import {
  type CareSubscriptionBloc,
  CareSubscriptionGoPage,
  CareSubscriptionPageLoaded,
  ProfileSelected,
} from './care_subscription_bloc'
import { OrderHeader } from './order_header'
import { ProfileCareSubscriptionCard } from './profile_care_subscription_card'
import { StepContent } from './step_content'
import { type CarePlan, getDisableStatus, hasVoucher } from './subscription_steps'

interface SelectProfileProps {
  readonly bloc: CareSubscriptionBloc
  readonly order: CareSubscriptionPageArguments
  /** Null if the plan is not for sale. */
  readonly plan: CarePlan | null
}

export function CareSelectProfilePage({ bloc, order, plan }: SelectProfileProps) {
  const { t } = useTranslation()
  const { status, errorMessage, profiles, selectedProfile } = useBlocState(bloc, (state) => state)
  return (
    <StepContent>
      <ScrollContent>
        {plan && <OrderHeader order={order} plan={plan} />}
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          data={plan}
          onReload={() => bloc.add(new CareSubscriptionPageLoaded())}
        >
          {(availablePlan) => (
            <>
              <Text kind="headline" isHeader>
                {t('careSubscriptionPage.selectProfile.whoWouldYouCareFor')}
              </Text>
              {profiles.length === 0 && (
                <Text color="textSoft">{t('careSubscriptionPage.selectProfile.noProfiles')}</Text>
              )}
              <ChoiceList>
                {profiles.map((profile, index) => (
                  <ProfileCareSubscriptionCard
                    key={profile.profileId}
                    index={index}
                    profile={profile}
                    plan={availablePlan}
                    obstacle={getDisableStatus(profile, hasVoucher(order))}
                    isSelected={profile.profileId === selectedProfile?.profileId}
                    onTap={() => bloc.add(new ProfileSelected({ profile }))}
                  />
                ))}
              </ChoiceList>
            </>
          )}
        </LoadedContent>
      </ScrollContent>
      <BottomBar>
        <View testID="careSubscriptionPage.continue">
          <Button
            label={t('careSubscriptionPage.continue')}
            isDisabled={!selectedProfile}
            onPress={() => bloc.add(new CareSubscriptionGoPage({ page: 'shipping' }))}
            testID="care_subscription_continue"
          />
        </View>
      </BottomBar>
    </StepContent>
  )
}
