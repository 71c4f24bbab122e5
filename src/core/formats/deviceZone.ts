/** The time zone of this device. `getTime` takes it by itself where none is given. */
export const deviceZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';

/**
 * Tells the device's clock from that of another place, far quicker than by the zone's name. A formatter that was made
 * without a zone keeps the one in which the device was then: a traveller needs a new one.
 */
export const deviceClock = () => [0, 6].map((month) => new Date(2027, month, 1).getTimezoneOffset()).join();
