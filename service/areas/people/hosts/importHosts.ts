import { setImmediate } from 'node:timers/promises';
import type { ZodError } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { refusalIn } from '../../../refusals';
import type { Account } from '../accounts/Account';
import { isPersonal, mayBeUsedBy } from '../accounts/DialInNumber';
import { sendInvitation } from '../accounts/passwords';
import { shareOf } from '../accounts/shareOf';
import { titlesOf } from '../imports/readCsv';
import { type LineFault, refuseLines } from '../imports/refuseLines';
import { isExample } from '../imports/templates';
import type { Company } from '../organizations/Company';
import { NewHost } from './hostChanges';
import { addHost, LIMIT_REACHED, roomFor } from './newHost';

/** The most hosts in one file: people who have more bring them in parts. */
const MOST = 10_000;
const AT_ONCE = 20;
const DIAL_INS = Array.from({ length: 20 }, (_, index) => `dial_in_${index + 1}`);

const titles = titlesOf({
  name: ['name', 'full name', 'display name'],
  first: ['first name', 'given name'],
  last: ['last name', 'family name', 'surname'],
  email: ['email', 'e-mail', 'email address', 'e-mail address'],
  country_code: ['country code', 'country'],
  time_zone: ['time zone', 'timezone'],
  access_code: ['access code'],
  moderator_pin: ['moderator pin', 'pin'],
  ...Object.fromEntries(DIAL_INS.map((field, index) => [field, [`dial-in number ${index + 1}`]])),
});
const usual = ['name', 'email', 'country_code', 'time_zone', ...DIAL_INS];

/** How far a file has got. */
export interface HostImport {
  readonly filename: string;
  readonly total: number;
  /** Hosts already, before this file: they stay as they are. */
  readonly known?: number;
  done: number;
  added: number;
  isDone: boolean;
}

const faultOf = ({ issues: [fault] }: ZodError) =>
  fault?.path[0] === 'name' && fault.code === 'invalid_type'
    ? 'The name is missing.'
    : fault?.path[0] === 'email' && fault.code === 'invalid_type'
      ? 'The email address is missing.'
      : (fault?.message ?? '');

/**
 * The new hosts of a file, and how many of its lines name one that is there already. Each line is looked at before anybody is added: when something is wrong with one, people are
 * told where, and nothing has happened.
 */
export async function readHosts(
  service: Service,
  company: Company,
  { id }: Account,
  file: Uint8Array,
  isReseller: boolean,
) {
  const read = service.workshop.tools<typeof import('../imports/readCsv')>(
    new URL('../imports/readCsv.ts', import.meta.url),
  );
  const table = await read(shareOf(id), 'readTable', file, titles, usual, MOST).catch(() => []);
  const rows = table
    ?.filter(({ row }) => !isExample(row))
    .map(({ line, row: { first, last, ...row } }) => {
      const name = row.name || [first, last].filter(Boolean).join(' ');
      return { line, row: name ? { ...row, name } : row };
    });
  if (!rows || rows.length > MOST)
    throw new Refusal(422, {
      uploaded_file: [`A file can have ${MOST} hosts. Put the others into a second file.`],
    });
  if (!rows.length) throw new Refusal(422, { uploaded_file: ['There are no hosts in this file.'] });

  const numbers = new Map(
    service.data.dialInNumbers
      .filter((number) => !isPersonal(number) && mayBeUsedBy(number, company.id))
      .map(({ international_format, feature_id }) => [international_format.replace(/\D/g, ''), feature_id]),
  );
  const codes = new Set<string>();
  const taken = new Set(service.data.accounts.map(({ conference_code }) => conference_code));
  const faults: LineFault[] = [];
  const hosts = rows.flatMap(({ line, row }): NewHost[] => {
    const { access_code, moderator_pin, country_code, ...rest } = row;
    const dialled = DIAL_INS.flatMap((field) => row[field] || []);
    const read = NewHost.safeParse({
      ...Object.fromEntries(Object.entries(rest).filter(([, value]) => value)),
      ...(country_code && { country_code: country_code.toUpperCase() }),
      ...(isReseller && access_code && { access_code }),
      ...(isReseller && moderator_pin && { moderator_pin }),
      ...(dialled.length > 0 && {
        dialin_number_ids: dialled.map((text) => numbers.get(text.replace(/\D/g, '')) ?? 0),
      }),
    });
    const code = read.data?.access_code;
    const fault = read.error
      ? faultOf(read.error)
      : read.data.dialin_number_ids?.includes(0)
        ? 'One of the dial-in numbers doesn’t belong to the company.'
        : code && (codes.has(code) || taken.has(code)) && 'This access code is already in use.';
    if (code) codes.add(code);
    if (!fault) return [read.data!];
    faults.push({ line, name: row.name, fault });
    return [];
  });
  refuseLines(faults);

  const known = new Set(
    service.data.accounts
      .filter(({ organization_id, deleted_at }) => organization_id === company.id && !deleted_at)
      .map(({ person }) => person.email.toLowerCase()),
  );
  const already = hosts.filter(({ email }) => known.has(email.toLowerCase())).length;
  // Whoever adds a line to the file and brings it again means that line.
  const fresh = hosts.filter(({ email }) => {
    const isNew = !known.has(email.toLowerCase());
    known.add(email.toLowerCase());
    return isNew;
  });
  if (fresh.length > roomFor(service, company)) throw new Refusal(422, LIMIT_REACHED);
  return { hosts: fresh, known: already };
}

/** Adds and invites them a few at a time, so that everybody else's requests are answered meanwhile. */
export async function addHosts(
  service: Service,
  company: Company,
  by: Account,
  hosts: NewHost[],
  job: HostImport,
) {
  const refused: string[] = [];
  let isFull = false;
  for (const host of hosts) {
    try {
      // Once the plan has no place left, those who follow needn't look for one.
      const account = addHost(service, company, by, { ...host, ...(isFull && { subscription_ids: [] }) });
      isFull ||= !account.subscription_ids?.length;
      sendInvitation(service, account);
      job.added += 1;
    } catch (error) {
      // Since the file was looked at, somebody else has added this host, or the last one there is room for.
      if (!(error instanceof Refusal)) throw error;
      refused.push(`${host.name}, ${host.email}: ${refusalIn(service.data, by.language, error.message)}`);
    }
    job.done += 1;
    if (job.done % AT_ONCE === 0) {
      service.save();
      await setImmediate();
    }
  }
  job.isDone = true;
  const words = wordsFor(service, by);
  service.mailbox.send({
    to: by.person.email,
    subject: words.processed(job.filename),
    text: [
      words.hello(by.person.name),
      words.hostsAdded(job.added, job.total, job.filename, company.name),
      ...(refused.length ? [`${words.notAdded}\n${refused.slice(0, 100).join('\n')}`] : []),
    ].join('\n\n'),
  });
  service.save();
}
