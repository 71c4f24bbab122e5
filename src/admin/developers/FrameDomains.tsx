/*
 * Edits the list of domains whose pages may frame the client, as free text in one box. The list is
 * joined into lines for editing and split again on saving. The list as it was known goes along
 * with the new one, so that the receiver can tell what was changed here from what others changed.
 */
import { useStore } from '@/core/dispatcher';
import type { Outcome } from '@/core/requests';
import { Site } from '@/session/site';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

type Props = {
  /** What may be shown: a company's own address, else the whole site. */
  address?: string | undefined;
  /**
   * Undefined counts as an empty list, and the box is then empty.
   */
  domains: readonly string[] | undefined;
  onSave: (changes: {
    iframe_domains: string[];
    /** Whatever others add or take away meanwhile stays so. */
    known_iframe_domains: readonly string[];
  }) => Promise<Outcome<unknown>>;
};

/** Whose pages may show the client in a frame. */
export function FrameDomains({ address, domains = [], onSave }: Props) {
  const saving = useSaving('developers.iframe_domains.success');
  const name = useStore(Site, () => Site.get('display_name') ?? '');
  // Joining gives one domain a line. It also gives a string that compares equal from render to
  // render, which the default empty array, made anew each time, would not.
  const [typed, setTyped] = useEdited(domains.join('\n'));
  // Any run of spaces, line breaks and commas separates two entries: "a, b", a line break and "c"
  // give a, b and c. The filter drops the empty pieces that a leading or trailing separator
  // leaves, so an emptied box sends an empty list.
  const save = () =>
    onSave({
      iframe_domains: typed.split(/[\s,]+/).filter((domain) => domain),
      known_iframe_domains: domains,
    });
  return (
    <section className="developers__part page__form stack">
      <SavingForm saving={saving} onSave={save}>
        <Field
          id="iframe_domains"
          label={<Text id="developers.iframe_domains.title" />}
          note={
            <Text
              id="developers.iframe_domains.description"
              values={{ site: address ?? name, example: 'https://www.example.com' }}
            />
          }
        >
          {(control) => (
            <textarea
              {...control}
              className="field__input"
              rows={3}
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
              spellCheck={false}
            />
          )}
        </Field>
      </SavingForm>
      <p className="developers__how">
        <a href="/embedding" target="_blank" rel="noreferrer">
          <Text id="developers.iframe_domains.how" values={{ site: name }} />
        </a>
      </p>
    </section>
  );
}
