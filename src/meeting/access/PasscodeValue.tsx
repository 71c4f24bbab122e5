/** A shared passcode, in figures of one width. */
export const PasscodeValue = ({ value }: { value: string }) => (
  <span className="passcode fs-exclude">{value}</span>
);
