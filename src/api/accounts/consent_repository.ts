import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { type Reply, readReply } from '../reply'
import { type ConsentData, consentData } from './consent'

/** What people are asked to agree to. */
export class ConsentRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** For those who make an account. */
  getConsent(): Promise<Reply<readonly ConsentData[]>> {
    return this.client.get('consent/consents-register-account').then(readReply(listOf(consentData)))
  }

  /** For those who send a sample of theirs, or of somebody in the family. */
  getConsentsForRegisterKit(): Promise<Reply<readonly ConsentData[]>> {
    return this.client.get('consent/consents-register-kit').then(readReply(listOf(consentData)))
  }
}
