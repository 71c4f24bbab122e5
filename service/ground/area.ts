import type { Options, Service } from './service';
import type { Row, Table, TableDefinition } from './Table';

/**
 * Everything the service remembers, one key per area. It is kept as JSON: plain records and lists only.
 * Each area adds its own key:
 *
 *     declare module '../../ground/area' {
 *       interface Data { polls: { id: number; question: string }[] }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it
export interface Data {}

/**
 * What grows without end, in the database. Each area names its tables and the records in them:
 *
 *     declare module '../../ground/area' {
 *       interface Tables { votes: { id: number; poll_id: number; answer: string } }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it
export interface Tables {}

export type TableDefinitions = {
  [Name in keyof Tables]?: TableDefinition<Extract<Tables[Name], Row>>;
};
export type OpenTables = { readonly [Name in keyof Tables]: Table<Extract<Tables[Name], Row>> };

export interface Area<Name extends keyof Data = keyof Data> {
  name: Name;
  /**
   * What a new data folder starts with, where the brand's `Beginning` says nothing else: an empty list, or what every
   * brand has. Other areas' seeds can be read from `data`, in any order.
   */
  seed(data: Data, options: SeedOptions): Data[Name];
  /** Brings what an older release stored into today's form. Without it, it is taken as it is. */
  upgrade?(old: unknown, data: Data, options: SeedOptions): Data[Name];
  /**
   * Many records, each with an `id`, or by key: they are kept one by one, and only those are looked at that were
   * added, removed or `touch`ed.
   */
  byRecord?: boolean;
  /** The tables that belong to it. */
  tables?: TableDefinitions;
  /** Adds the area's requests, channels, sockets and timers. */
  start(service: Service, options: Options): void;
}

export interface SeedOptions {
  /** The password of every demo account, in the clear: hash it before it is kept. */
  demoPassword: string;
}

/** An area that keeps nothing in memory. */
export interface PlainArea {
  tables?: TableDefinitions;
  start(service: Service, options: Options): void;
}

/** What a brand's new data folder starts with: its people, and what they have done so far. */
export interface Beginning {
  /** Seeds in place of the areas' own. Other areas start as they do without a brand, most of them empty. */
  readonly data: { readonly [Name in keyof Data]?: Area<Name>['seed'] };
  /** The first records of tables. Other tables start empty. */
  readonly tables: { readonly [Name in keyof Tables]?: NonNullable<TableDefinitions[Name]>['seed'] };
  /** Brings the files that belong to the records. It is called at every start, before the areas begin. */
  bringFiles?(service: Service): void;
}

/** A brand below the service's own, with companies, people and data of its own. */
export interface ChildBrand {
  readonly id: number;
  readonly name: string;
  readonly beginning: Beginning;
}

export function defineArea<Name extends keyof Data>(area: Area<Name>): Area<Name>;
export function defineArea(area: PlainArea): PlainArea;
export function defineArea(area: unknown) {
  return area;
}
