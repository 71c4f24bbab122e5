/** What the files look like that the console takes, by their names. */
export const TEMPLATES: Readonly<Record<string, string>> = {
  directory: `Name,Email,Mobile Phone,Business Phone
Ada Blom,ada.blom@example.com,+49 30 555010,
Front desk,,,+1 415 555 0112
`,
  people: `Name,Email,Country Code,Time Zone,Dial-In Number 1,Dial-In Number 2
Ada Blom,ada.blom@example.com,DE,Europe/Berlin,,
`,
  reseller_people: `Name,Email,Country Code,Time Zone,Access Code,Moderator PIN,Dial-In Number 1,Dial-In Number 2
Ada Blom,ada.blom@example.com,DE,Europe/Berlin,,,,
`,
};

const EXAMPLES = /^(ada\.blom@example\.com|\+1 415 555 0112)$/i;

/** Whether a line is one of the examples, which people leave above their own. Nobody can have these addresses. */
export const isExample = ({ email, business_phone }: Readonly<Record<string, string | undefined>>) =>
  EXAMPLES.test(email || business_phone || '');
