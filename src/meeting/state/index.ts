/** The meeting as every screen of the room reads it, and what they call to change it. */
export * from './cable-connection';
export * from './conference';
export { derived } from './derived';
export { InCallStore } from './InCallStore';
export * from './participants';
