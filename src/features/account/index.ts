export { ConfirmPasswordWidget, PasswordWidget } from './password_fields'
