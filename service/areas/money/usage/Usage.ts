declare module '../../../ground/area' {
  interface Tables {
    calls: Call;
    charges: Charge;
    meetingSummaries: MeetingSummary;
  }
}

/** What the charge, the transaction and the invoice know a call by: null until there are some. */
interface Billed {
  billing_account_invoice_id: number | null;
  account_transaction_id: number | null;
}

/** One connection of a participant to a meeting. */
export interface Call extends Billed {
  id: number;
  organization_id: number;
  conference_call_id: number;
  /** The charge. */
  minute_usage_id: number;
  organizer_id: number;
  organizer_name: string;
  organizer_email: string;
  participant_id: number;
  name_of_attendee: string;
  start_time: string;
  end_time: string;
  /** "2027-01", by the end, in GMT: reports sum by it. */
  month: string;
  /** The telephones at both ends; none by computer. */
  ani: string;
  dnis: string;
  grouped_billing_id: number | null;
  /** The group's name. */
  billing_group: string | null;
  duration_in_minutes: number;
  chargeable_minutes: number;
  /** The person's share of the charge. */
  cost: number;
  currency: string;
}

/** The minutes of one meeting in one group of dial-in numbers. */
export interface Charge extends Billed {
  id: number;
  organization_id: number;
  conference_call_id: number;
  account_id: number;
  name: string;
  email: string;
  conference_call_end_time: string;
  /** "2027-01", by the end, in GMT: that is what bills and included minutes go by. */
  month: string;
  /** None by computer, which costs nothing. */
  grouped_billing_id: number | null;
  billing_group: string | null;
  minutes: number;
  /** How many of them came with the plan. */
  free_minutes: number;
  chargeable_minutes: number;
  /** A minute's price in the currency's smallest unit, with a tenth. */
  rate: number | null;
  /** In the smallest unit, with a tenth: what is rounded is only the sum on a bill. Older ones are whole. */
  cost: number | null;
  currency: string;
}

/** What a meeting came to. Its id is the meeting's. */
export interface MeetingSummary {
  id: number;
  access_code: string;
  subject: string;
  organization_id: number;
  billing_account_invoice_id: number | null;
  account_id: number;
  name: string;
  email: string;
  department: string;
  reference_number: string | null;
  participant_attended: number;
  peak_participants: number;
  start_time: string;
  end_time: string;
  duration_in_minutes: number;
  total_minutes: number;
  chargeable_minutes: number;
  cost: number;
  currency: string;
}
