import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { type Reply, readReply } from '../reply'
import { type ConsentData, consentData } from './consent'

export class ConsentRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getConsent(): Promise<Reply<readonly ConsentData[]>> {
    return this.client.get('consent/consents-register-account').then(readReply(listOf(consentData)))
  }

  getConsentsForRegisterKit(): Promise<Reply<readonly ConsentData[]>> {
    return this.client.get('consent/consents-register-kit').then(readReply(listOf(consentData)))
  }
}
