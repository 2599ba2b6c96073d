/*
 * Maps codes for refused requests to the sentence a user reads, in English, Thai and Chinese. The
 * object is a flat table, with blank lines between groups such as accounts, kits, payments, orders
 * and coupons, and a text is looked up by its code. The texts are built once, when the module
 * loads, and contain no placeholders, so a sentence can't mention the amount, date or item that
 * caused the refusal. One further coupon text stands outside the table and has no code.
 */
import { localized } from './localized'

/**
 * Several codes look alike but belong to different cases, so check the sentence before reusing
 * one. ALREADY_PAID is about a consultation and BILL_ALREADY_PAID about a bill. TOO_MANY_COINS
 * means the order doesn't accept that many, NOT_ENOUGH_COINS that the user doesn't own them.
 * DISCOUNT_COUPON sends the user to the cart, NO_DISCOUNT to the counter. FULLY_REDEEMED says that
 * all coupons were used, FULLY_CLAIMED that all were taken. CLAIMED and REDEEMED share one
 * wording, so a change to one is needed in the other as well. Renaming a key changes the code
 * itself, not just a label.
 */
export const refusals = {
  USER_NOT_FOUND: localized('There is no account with this email.', 'ไม่พบบัญชีที่ใช้อีเมลนี้', '找不到使用此電郵的帳戶。'),
  INCORRECT_CREDENTIALS: localized('The email or the password is wrong.', 'อีเมลหรือรหัสผ่านไม่ถูกต้อง', '電郵或密碼不正確。'),
  USER_NOT_VERIFIED: localized('Please confirm your email first.', 'กรุณายืนยันอีเมลก่อน', '請先確認你的電郵。'),
  INVALID_TOKEN: localized(
    'This link has expired. Please ask for a new one.',
    'ลิงก์นี้หมดอายุแล้ว กรุณาขอลิงก์ใหม่',
    '此連結已過期，請重新索取。',
  ),

  KIT_NOT_FOUND: localized('We can’t find a kit with this code.', 'ไม่พบชุดตรวจที่ใช้รหัสนี้', '找不到使用此編號的檢測套裝。'),
  KIT_ALREADY_REGISTERED: localized(
    'This kit already belongs to somebody.',
    'ชุดตรวจนี้ลงทะเบียนไปแล้ว',
    '此檢測套裝已被登記。',
  ),
  KIT_NOT_READY: localized(
    'The results of this kit are not there yet.',
    'ผลตรวจของชุดนี้ยังไม่ออก',
    '此檢測套裝的結果尚未備妥。',
  ),
  CONSENT_MISSING: localized(
    'Please agree to see all of the reports first.',
    'กรุณายินยอมให้แสดงรายงานทั้งหมดก่อน',
    '請先同意查看所有報告。',
  ),
  NO_CREDIT: localized('This profile has no scans left.', 'โปรไฟล์นี้ใช้สิทธิ์สแกนหมดแล้ว', '此個人檔案已沒有剩餘掃描次數。'),
  POST_NOT_FOUND: localized('This post is not there any more.', 'โพสต์นี้ถูกลบไปแล้ว', '此帖文已不存在。'),
  NOTIFICATION_NOT_FOUND: localized('This message is not there any more.', 'ข้อความนี้ถูกลบไปแล้ว', '此訊息已不存在。'),

  PAYMENT_FAILED: localized(
    'Your bank declined the payment. Please try another card.',
    'ธนาคารไม่อนุมัติการชำระเงิน กรุณาลองใช้บัตรอื่น',
    '銀行拒絕了這筆付款，請改用另一張卡。',
  ),
  PACKAGE_NOT_FOUND: localized('This package is no longer on offer.', 'แพ็กเกจนี้เลิกจำหน่ายแล้ว', '此項目已停止發售。'),
  PRICE_CHANGED: localized(
    'The price has changed. Please check your order again.',
    'ราคามีการเปลี่ยนแปลง กรุณาตรวจสอบคำสั่งซื้ออีกครั้ง',
    '價錢已更改，請再次核對訂單。',
  ),
  COUPON_NOT_FOUND: localized('This code doesn’t exist.', 'ไม่พบโค้ดนี้', '找不到此優惠碼。'),
  COUPON_EXPIRED: localized('This code has expired.', 'โค้ดนี้หมดอายุแล้ว', '此優惠碼已過期。'),
  ALREADY_SUBSCRIBED: localized(
    'This profile already has a Care subscription.',
    'โปรไฟล์นี้สมัคร Care อยู่แล้ว',
    '此個人檔案已訂閱 Care。',
  ),
  ALREADY_CANCELLED: localized('This subscription has already been cancelled.', 'ยกเลิกการสมัครนี้ไปแล้ว', '此訂閱已取消。'),
  CARD_REQUIRED: localized('Please add a card first.', 'กรุณาเพิ่มบัตรก่อน', '請先新增信用卡。'),
  BILL_ALREADY_PAID: localized('This bill has already been paid.', 'บิลนี้ชำระเงินแล้ว', '此帳單已付款。'),
  BILL_EXPIRED: localized('This bill has expired.', 'บิลนี้หมดอายุแล้ว', '此帳單已過期。'),
  ALREADY_PAID: localized('This consultation has already been paid.', 'ชำระค่าปรึกษาครั้งนี้แล้ว', '此諮詢已付款。'),
  TIME_TAKEN: localized(
    'This time has just been taken. Please choose another one.',
    'เวลานี้เพิ่งมีคนจองไป กรุณาเลือกเวลาอื่น',
    '此時段剛被預約，請選擇其他時間。',
  ),
  PARCEL_ON_ITS_WAY: localized(
    'Your supplements have not reached you yet.',
    'วิตามินของคุณยังจัดส่งไม่ถึง',
    '你的營養補充品仍在運送途中。',
  ),
  DATE_NOT_AVAILABLE: localized(
    'Your cycle can’t start on this day.',
    'เริ่มรอบในวันนี้ไม่ได้ กรุณาเลือกวันอื่น',
    '周期不能在這天開始，請選擇其他日子。',
  ),

  EMPTY_CART: localized('Your cart is empty.', 'ตะกร้าของคุณว่างเปล่า', '你的購物車是空的。'),
  NO_ADDRESS: localized('Please tell us where to send it.', 'กรุณาระบุที่อยู่จัดส่ง', '請告訴我們送貨地址。'),
  ADDRESS_NOT_FOUND: localized('This address does not exist any more.', 'ที่อยู่นี้ถูกลบไปแล้ว', '此地址已不存在。'),
  PICKUP_ADDRESS_NOT_FOUND: localized(
    'This store hands out no orders any more.',
    'สาขานี้ไม่รับฝากสินค้าแล้ว',
    '此門市已不再提供取貨服務。',
  ),
  WRONG_COUNTRY: localized(
    'We don’t send to this country at these prices.',
    'ราคานี้ไม่รวมการจัดส่งไปประเทศนี้',
    '此價錢不適用於送往該國家。',
  ),
  NO_PAYMENT_METHOD: localized('Please choose how to pay.', 'กรุณาเลือกวิธีชำระเงิน', '請選擇付款方式。'),
  NO_INSTALLMENTS: localized('This order can’t be paid in installments.', 'คำสั่งซื้อนี้ผ่อนชำระไม่ได้', '此訂單不能分期付款。'),
  PLAN_NOT_FOUND: localized(
    'This bank no longer offers this plan.',
    'ธนาคารนี้ไม่มีแผนผ่อนชำระนี้แล้ว',
    '此銀行已不再提供這個分期期數。',
  ),
  TOO_MANY_COINS: localized(
    'You can’t pay so much of this order with coins.',
    'ใช้เหรียญกับคำสั่งซื้อนี้ได้ไม่มากเท่านี้',
    '此訂單不能使用這麼多金幣。',
  ),
  NOT_ENOUGH_COINS: localized('You don’t have enough coins yet.', 'เหรียญของคุณยังไม่พอ', '你的金幣還不夠。'),
  REWARD_NOT_FOUND: localized('This reward does not exist any more.', 'ของรางวัลนี้ไม่มีแล้ว', '此獎賞已不存在。'),

  INVALID_COUPON: localized('This coupon does not exist.', 'ไม่พบคูปองนี้', '找不到此優惠券。'),
  OWN_CODE: localized(
    'This is your own code. Share it with a friend.',
    'นี่คือโค้ดของคุณเอง ลองแชร์ให้เพื่อนดูสิ',
    '這是你自己的優惠碼，分享給朋友吧。',
  ),
  DISCOUNT_COUPON: localized('This coupon is for your cart.', 'คูปองนี้ใช้กับตะกร้าสินค้า', '此優惠券只可在購物車使用。'),
  NO_DISCOUNT: localized('This coupon is for the counter.', 'คูปองนี้ใช้ที่หน้าร้าน', '此優惠券只可在店內使用。'),
  NOT_CLAIMED: localized('Please get this coupon first.', 'กรุณากดรับคูปองนี้ก่อน', '請先領取此優惠券。'),
  CLAIMED: localized('You have this coupon already.', 'คุณมีคูปองนี้แล้ว', '你已有此優惠券。'),
  REDEEMED: localized('You have this coupon already.', 'คุณมีคูปองนี้แล้ว', '你已有此優惠券。'),
  COMPLETED: localized('This coupon has been used already.', 'คูปองนี้ถูกใช้ไปแล้ว', '此優惠券已使用。'),
  EXPIRED: localized('This coupon has expired.', 'คูปองนี้หมดอายุแล้ว', '此優惠券已過期。'),
  FULLY_REDEEMED: localized('All of these coupons have been used.', 'คูปองนี้ถูกใช้ครบแล้ว', '此優惠券已全部用完。'),
  FULLY_CLAIMED: localized(
    'Somebody was faster: all of these coupons are gone.',
    'มีคนเร็วกว่า คูปองนี้หมดแล้ว',
    '有人比你快一步，此優惠券已派完。',
  ),
  LOCKED: localized('This coupon is not open to you yet.', 'คุณยังใช้คูปองนี้ไม่ได้', '你暫時未能使用此優惠券。'),
  UNAVAILABLE: localized(
    'This coupon is not available at the moment.',
    'คูปองนี้ยังไม่เปิดให้ใช้ในขณะนี้',
    '此優惠券暫時未能使用。',
  ),
} as const

/**
 * This is the general wording for a coupon that no longer works, without a reason, whereas
 * COMPLETED and EXPIRED in the table say why. As a separate constant it can't be found by looking
 * up a code, and it doesn't widen the set of keys that a type derived from the table would accept.
 */
export const couponUnusable = localized('This coupon can’t be used any more.', 'คูปองนี้ใช้ไม่ได้แล้ว', '此優惠券已不能使用。')
