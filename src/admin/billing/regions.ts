/** "CA California", in the order of the names; the territories and the armed forces' codes stand at the end. */
const STATES = `
AL Alabama|AK Alaska|AZ Arizona|AR Arkansas|CA California|CO Colorado|CT Connecticut|DE Delaware|DC District of Columbia
FL Florida|GA Georgia|HI Hawaii|ID Idaho|IL Illinois|IN Indiana|IA Iowa|KS Kansas|KY Kentucky|LA Louisiana|ME Maine
MD Maryland|MA Massachusetts|MI Michigan|MN Minnesota|MS Mississippi|MO Missouri|MT Montana|NE Nebraska|NV Nevada
NH New Hampshire|NJ New Jersey|NM New Mexico|NY New York|NC North Carolina|ND North Dakota|OH Ohio|OK Oklahoma|OR Oregon
PA Pennsylvania|RI Rhode Island|SC South Carolina|SD South Dakota|TN Tennessee|TX Texas|UT Utah|VT Vermont|VA Virginia
WA Washington|WV West Virginia|WI Wisconsin|WY Wyoming
AS American Samoa|GU Guam|MP Northern Mariana Islands|PR Puerto Rico|VI U.S. Virgin Islands
AA Armed Forces Americas|AE Armed Forces Europe|AP Armed Forces Pacific`;

const PROVINCES = `
AB Alberta|BC British Columbia|MB Manitoba|NB New Brunswick|NL Newfoundland and Labrador|NT Northwest Territories
NS Nova Scotia|NU Nunavut|ON Ontario|PE Prince Edward Island|QC Quebec|SK Saskatchewan|YT Yukon`;

export interface RegionOption {
  readonly label: string;
  readonly value: string;
}
/**
 * Entries are cut at fixed places: two letters for the value, one character skipped, the rest for
 * the label, so "AL Alabama" gives AL and Alabama. A line break parts entries just as "|" does, so
 * a line must not end in "|", or an empty option would follow. The trim drops the break after the
 * opening backtick, which would do the same at the top.
 */
const optionsOf = (list: string): readonly RegionOption[] =>
  list
    .trim()
    .split(/[|\n]/)
    .map((line) => ({ value: line.slice(0, 2), label: line.slice(3) }));

const REGIONS: Readonly<Record<string, readonly RegionOption[]>> = {
  US: optionsOf(STATES),
  CA: optionsOf(PROVINCES),
};
/**
 * Shared, so that asking again for a country without a list gives the same array and not a new
 * one.
 */
const NONE: readonly RegionOption[] = [];

/** The states or provinces that an address in this country names. */
export const getRegionOptions = (country: string): readonly RegionOption[] => REGIONS[country] ?? NONE;
