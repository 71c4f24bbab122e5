import type { AddressInfo } from 'node:net';
import type { FastifyRequest } from 'fastify';
import type { Data } from '../../ground/area';
import type { Service } from '../../ground/service';
import type { Company } from '../organizations/Company';

/**
 * Each company lies at its own name below the brand's: "harbour.localhost:3000" below "localhost:3000". The first
 * company is also the one that the brand's own name leads to.
 */
export function splitHost({ organizations }: Data, host: string): { company: Company; base: string } {
  const [label = '', ...rest] = host.split('.');
  const company = rest.length > 0 && organizations.find(({ subdomain }) => subdomain === label);
  return company ? { company, base: rest.join('.') } : { company: organizations[0]!, base: host };
}

/** The host of a company's pages, as reached from this request. */
export function hostOf(data: Data, company: Company, request: FastifyRequest): string {
  const { base } = splitHost(data, request.host);
  const hasSubdomains = !/^[\d.]+(:\d+)?$|^\[/.test(base);
  return company === data.organizations[0] || !hasSubdomains ? base : `${company.subdomain}.${base}`;
}

/**
 * Where links in mails lead. Never taken from a request: whoever sends one can name any host, and the link opens
 * an account.
 */
export function linkTo({ http }: Service, path: string): string {
  const { port } = http.server.address() as AddressInfo;
  return new URL(path, process.env.PUBLIC_URL ?? `http://localhost:${port}`).href;
}
