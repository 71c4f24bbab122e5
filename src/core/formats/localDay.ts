const two = (number: number) => String(number).padStart(2, '0');

/** The day of a moment on this device's clock, as fields and the service write it: "2027-01-31". */
export function localDay(time: Date | number | string = Date.now()): string {
  const date = new Date(time);
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}
