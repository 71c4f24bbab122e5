/** The time zone of this device. `getTime` takes it by itself where none is given. */
export const deviceZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
