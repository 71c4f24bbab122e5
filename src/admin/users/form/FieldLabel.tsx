import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';

/** What a field is called, and whether it has to be filled in. */
export const FieldLabel = ({ id, isRequired = false }: { id: MessageId; isRequired?: boolean }) => (
  <>
    <Text id={id} />
    <span className="quiet">
      <Text id={isRequired ? 'field.required' : 'field.optional'} />
    </span>
  </>
);
