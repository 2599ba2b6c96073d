import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormContent, useFields } from '../../../ui/forms/form_page'
import { WithError } from '../../../ui/forms/text_field'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { BottomBar } from '../../../ui/pages/page'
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
  const [isSubmitted, setIsSubmitted] = useState(false)
  const fields = useFields()
  const submit = () => {
    bloc.add(new CareSubscriptionGoPage({ page: 'shipping' }))
    setIsSubmitted(true)
    fields.scrollToFirstError()
  }
  return (
    <StepContent>
      <FormContent fields={fields}>
        {plan && <OrderHeader order={order} plan={plan} />}
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          data={plan}
          onReload={() => bloc.add(new CareSubscriptionPageLoaded())}
        >
          {(availablePlan) => (
            <>
              <WithError error={isSubmitted && !selectedProfile ? 'validation.choiceRequired' : null}>
                <Text kind="headline" isHeader>
                  {t('careSubscriptionPage.selectProfile.whoWouldYouCareFor')}
                </Text>
              </WithError>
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
      </FormContent>
      <BottomBar>
        <View testID="careSubscriptionPage.continue">
          <Button
            label={t('careSubscriptionPage.continue')}
            missing={!selectedProfile && 'profile'}
            onPress={submit}
            testID="care_subscription_continue"
          />
        </View>
      </BottomBar>
    </StepContent>
  )
}
