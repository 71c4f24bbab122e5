import type { AddressInfo } from 'node:net';
import type { FastifyRequest } from 'fastify';
import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';
import type { Company } from '../organizations/Company';

/** Names below the brand's that belong to no company: there people say first which one is theirs. */
const ENTRANCES = ['www', 'app'];

interface Place {
  company: Company;
  /** The brand's own name, under which the companies' lie. */
  base: string;
  /** Whether the name leaves open which company is meant. */
  isEntrance: boolean;
}

/**
 * Each company lies at its own name below the brand's: "harbour.localhost:3000" below "localhost:3000". The first
 * company is also the one that the brand's own name leads to.
 */
export function splitHost({ organizations }: Data, host: string): Place {
  const [label = '', ...rest] = host.split('.');
  const company = organizations.find(({ subdomain }) => subdomain === label);
  const isEntrance = ENTRANCES.includes(label);
  return rest.length > 0 && (company || isEntrance)
    ? { company: company ?? organizations[0]!, base: rest.join('.'), isEntrance }
    : { company: organizations[0]!, base: host, isEntrance: false };
}

/** The company whose own address this is. The brand's leads to the first one's pages, and belongs to none. */
export function companyAt(data: Data, host: string): Company | undefined {
  const { base, company, isEntrance } = splitHost(data, host);
  return base === host || isEntrance ? undefined : company;
}

/** A company's own address. Numbers have no names below them: there the brand's serves for all. */
export function ownHostOf(
  data: Data,
  { subdomain }: Company,
  { host }: Pick<FastifyRequest, 'host'>,
): string {
  const { base } = splitHost(data, host);
  return /^[\d.]+(:\d+)?$|^\[/.test(base) ? base : `${subdomain}.${base}`;
}

/** The host of a company's pages, as reached from this request. */
export function hostOf(data: Data, company: Company, request: FastifyRequest): string {
  return company === data.organizations[0]
    ? splitHost(data, request.host).base
    : ownHostOf(data, company, request);
}

/**
 * Where links in mails lead. Never taken from a request: whoever sends one can name any host, and the link opens
 * an account.
 */
export function linkTo({ http }: Service, path: string): string {
  const { port } = http.server.address() as AddressInfo;
  return new URL(path, process.env.PUBLIC_URL ?? `http://localhost:${port}`).href;
}
