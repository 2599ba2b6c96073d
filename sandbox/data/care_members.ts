import {
  type CareBill,
  type CareConsultation,
  type CareCycle,
  type CareMember,
  daysPerCycle,
  thaiMidnight,
} from '../care_members'

export const doctor = { name: 'Dr. Pimchanok Rattanakul', image: '/cdn/care/doctors/pimchanok.png' }

/** Siriporn (care@velmor.example) tried Standard for a month and is in the second of three months of Silver. */
export function careMembers(): CareMember[] {
  return [
    {
      careMemberId: 4001,
      profileId: 2007,
      packageName: 'silver',
      cycle: 3,
      nextBill: null,
      paymentType: 'CC',
      isConsultComplete: true,
      cancelledBill: null,
      address: {
        address: '88/12 Soi Ari 4',
        subDistrict: 'Sam Sen Nai',
        district: 'Phaya Thai',
        province: 'Bangkok',
        zipCode: '10400',
        country: 'thai',
        phoneNumber: '0844455566',
      },
      card: {
        name: 'Siriporn Maneerat',
        brand: 'Visa',
        lastDigits: '0424',
        expirationMonth: 11,
        expirationYear: 2031,
        tokenId: null,
        isRefusedAtCharge: false,
      },
      bills: [
        bill(5001, -75, { packageName: 'standard', cycleNo: 1, basePrice: 1490, paymentType: 'QR' }),
        bill(5002, -40, { packageName: 'silver', cycleNo: 3, basePrice: 6180, paymentType: 'CC' }),
      ],
      cycles: [
        { ...delivered(6001, 1, -75, 'TH0135702468A'), package: 'standard' },
        delivered(6002, 1, -40, 'TH0135709813B'),
        { ...delivered(6003, 2, -10, 'TH0135718824C'), cycleStatus: 'ONGOING' },
        {
          ...delivered(6004, 3, 20, null),
          cycleStatus: 'PENDING',
          trackingStatus: 'PENDING',
          prescribedBy: null,
          approvedBy: null,
          shippingCompany: null,
          shippingDate: null,
        },
      ],
    },
  ]
}

export function consultations(): CareConsultation[] {
  return [
    {
      consultId: 6501,
      profileId: 2007,
      status: 'SUCCESS',
      date: thaiMidnight(-37).slice(0, 10),
      startAt: '10:00',
      endAt: '10:30',
      scheduleDate: thaiMidnight(-37).replace('T17:00', 'T03:00'),
      meetingLink: null,
      isArchive: true,
      doctorInfo: doctor,
    },
  ]
}

function bill(
  billingId: number,
  startDay: number,
  plan: Pick<CareBill, 'packageName' | 'cycleNo' | 'basePrice' | 'paymentType'>,
): CareBill {
  return {
    ...plan,
    billingId,
    referenceId: `VC${billingId}`,
    careMemberId: 4001,
    careMemberFullName: 'Siriporn Maneerat',
    discountCoupon: 0,
    totalDiscount: 0,
    totalAmount: plan.basePrice,
    startBillingDate: thaiMidnight(startDay),
    endBillingDate: thaiMidnight(startDay + plan.cycleNo * daysPerCycle - 1),
    billingStatus: 'SUCCESS',
    qrLink: null,
    createdAt: thaiMidnight(startDay),
    isUpgrade: false,
    checks: 0,
  }
}

function delivered(cycleId: number, period: number, startDay: number, trackingNo: string | null): CareCycle {
  return {
    cycleId,
    period,
    package: 'silver',
    cycleStatus: 'FINISH',
    cycleStartDate: thaiMidnight(startDay),
    cycleEndDate: thaiMidnight(startDay + daysPerCycle - 1),
    trackingStatus: 'SUCCESS',
    prescribedBy: doctor.name,
    approvedBy: 'Pharm. Krit Suwanrat',
    shippingCompany: 'Thailand Post',
    trackingNo,
    shippingDate: thaiMidnight(startDay - 3),
  }
}
