import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';

/** Who in a file didn't get into the address book, and why. */
export const LeftOut = ({ lines }: { lines: readonly string[] }) => (
  <Alert
    open={lines.length > 0}
    type="warning"
    message={
      <>
        <Text id="address_book.left_out" />
        <ul className="fs-exclude">
          {lines.map((line) => (
            <li key={line}>{line}</li>
          ))}
        </ul>
      </>
    }
  />
);
