import { signedHeaders } from './request_signature'

test('creates the same signature as the official example of AWS', () => {
  const request = {
    address: 'https://example.amazonaws.com/',
    body: '',
    headers: {},
    region: 'us-east-1',
    service: 'service',
  }
  const credentials = { accessKeyId: 'AKIDEXAMPLE', secretAccessKey: 'wJalrXUtnFEMI/K7MDENG+bPxRfiCYEXAMPLEKEY' }
  expect(signedHeaders(request, credentials, new Date('2015-08-30T12:36:00Z')).authorization).toBe(
    'AWS4-HMAC-SHA256 Credential=AKIDEXAMPLE/20150830/us-east-1/service/aws4_request, SignedHeaders=host;x-amz-date, Signature=5da7c1a2acd57cee7505fc6676e4e544621c30862966e37dddb68e92efbe5d6b',
  )
})
