import { Button } from '../../../ui/button'
import { replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { MailPicture } from '../mail_picture'

/** For links from outside; the sign-up itself goes on to the account's confirmation. */
export function RegisterSuccess() {
  return (
    <MessagePage
      picture={<MailPicture />}
      title="Register Complete"
      buttons={<Button label="Login" onPress={() => replaceAll('/login')} />}
    >
      <Text centred>{'Your account is created successfully.\nPlease go to your inbox to verify the account.'}</Text>
    </MessagePage>
  )
}
