/*
 * Ties the demo's seed functions together in one object that tells how to fill the data, the
 * tables and the files. Seeds under `tables` are given the data, so the accounts they refer to
 * have to be there before they run. Where a table has both rows written down one by one and rows
 * made up for a whole year, the two are joined under one key.
 */
import type { Beginning } from '../ground/area';
import { seedAccounts } from './accounts';
import { seedBillingAccounts, seedBillingAddresses, seedCardTokens } from './billingAccounts';
import { billsOfYear } from './bills';
import { seedMarks, seedMessages, seedRooms } from './chat';
import { seedCompanies } from './companies';
import { seedContactGroups, seedContacts } from './contacts';
import { seedDepartments } from './departments';
import { seedMeetings } from './meetings';
import { attendancesOfYear, connectionsOfYear, pastOfYear } from './meetingsOfYear';
import { seedAttendances, seedPastMeetings } from './pastMeetings';
import start from './people.json';
import { seedPromoCodes } from './promoCodes';
import { keepDemoRecording, seedConnections, seedRecordings, seedSegments } from './recordedMeeting';
import { seedSeries } from './series';
import { DEMO_HOST, demoEpisodes, demoListens, demoReviews, demoShow } from './shows';
import { seedSubscriptions } from './subscriptions';
import { usageOfYear } from './usage';
import { seedVideoSources } from './videoSources';

/**
 * The demo's brand: a photo studio, a clinic and the brand's own company, with some twenty people and a year behind
 * them. Each line says what an area starts with, in the order of the wings.
 */
export const demo: Beginning = {
  data: {
    organizations: seedCompanies,
    // seedMeetings and seedRooms look up accounts in the data they are given, so this has to be
    // filled before them.
    accounts: (_, { demoPassword }) => seedAccounts(start.people, demoPassword),
    departments: seedDepartments,

    meetings: seedMeetings,
    videoSources: seedVideoSources,

    billingAccounts: seedBillingAccounts,
    billingAddresses: seedBillingAddresses,
    promoCodes: seedPromoCodes,

    series: seedSeries,

    chat: seedRooms,

    podcasters: () => [DEMO_HOST],
  },
  tables: {
    // The two lists must not share ids; those of the year start above nine million.
    pastMeetings: (data) => [...seedPastMeetings(data), ...pastOfYear(data)],
    // The year's part leads back to the same meetingsOfYear as the entry above, which keeps its
    // result per accounts array, so attendances fit the meetings entered there.
    attendances: (data) => [...seedAttendances(data), ...attendancesOfYear(data)],

    subscriptions: seedSubscriptions,
    cardTokens: seedCardTokens,
    // usageOfYear is called for each of three tables and one part of its answer taken, so all
    // three need the same `data` to match.
    calls: (data) => usageOfYear(data).calls,
    charges: (data) => usageOfYear(data).charges,
    meetingSummaries: (data) => usageOfYear(data).meetingSummaries,
    transactions: (data) => billsOfYear(data).transactions,
    invoices: (data) => billsOfYear(data).invoices,
    paymentAllocations: (data) => billsOfYear(data).paymentAllocations,

    messages: seedMessages,
    readMarks: seedMarks,
    contacts: seedContacts,
    contact_groups: seedContactGroups,

    // The year's connections carry the participant ids of the year's meetings.
    connections: (data) => [...seedConnections(data), ...connectionsOfYear(data)],
    recordings: seedRecordings,
    transcript_segments: seedSegments,
    shows: demoShow,
    episodes: demoEpisodes,
    showReviews: demoReviews,
    listens: demoListens,
  },
  bringFiles: keepDemoRecording,
};
