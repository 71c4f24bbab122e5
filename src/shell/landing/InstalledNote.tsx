import { HtmlContent } from '@/ui/html/HtmlContent';

const BEGINNING = 'landing_page.no_desktop_login';

/** What a brand says in its apps when people sign in by its own site alone. */
export function InstalledNote({ words }: { words: Readonly<Record<string, string>> }) {
  return (
    <div id="noDesktopLogin" className="stack">
      <p>{words[`${BEGINNING}.successfully_installed`]}</p>
      <p>{words[`${BEGINNING}.please_return`]}</p>
      <ul className="stack stack--tight">
        {['questions', 'client'].map((key) => (
          <li key={key}>
            <HtmlContent html={words[`${BEGINNING}.${key}`]} />
          </li>
        ))}
      </ul>
    </div>
  );
}
