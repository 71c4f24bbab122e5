/** Joins class names and leaves out what is not there: `classes('tab', active && 'tab--active')`. */
export const classes = (...names: (string | false | null | undefined)[]) =>
  names.filter(Boolean).join(' ') || undefined;
