/*
 * Puts a small page of sample texts on the screen through the whole gate: plain ones, some with
 * values, one with a link built by a function, and ids that are cast to get past the type check.
 */
import { Suspense } from 'react';
import { createRoot } from 'react-dom/client';
import { RequestHelper } from '@/core/requests';
import { Text, useMessage } from '../text';
import { TranslationGate } from './TranslationGate';

function Screen() {
  // These calls run in Screen itself, even the one written inside the list. Should one suspend,
  // the Suspense below can't catch it, and the fallback further up, in IntlProvider, shows
  // instead.
  const say = useMessage();
  return (
    <main>
      <h1>
        <Text id="login_form.submit_button" />
      </h1>
      <input
        aria-label={say('login_form.email.placeholder')}
        placeholder={say('login_form.email.placeholder')}
      />
      <Suspense fallback={<p>loading</p>}>
        <ul>
          <li>
            <Text id="waiting_room.header" values={{ name: 'Ana' }} />
          </li>
          <li>
            <Text id="confirm_leave_call_modal.body.call" />
          </li>
          <li>
            <Text id="button_bar.count_votes" values={{ count: 3 }} />
          </li>
          <li>
            <Text id="sipgw_login_form.description" />
          </li>
          <li>
            <Text id="validations.contact_details.name_special_characters" />
          </li>
          <li>
            <Text
              id="app_download_modal.desktop.to_join.continue"
              values={{ continue: (words) => <a href="/x">{words}</a> }}
            />
          </li>
          <li>{say('conference_details.clipboard_text.numbers_list', { numbers: '1' })}</li>
          <li>
            <Text id="waiting_room.header" />
          </li>
          <li>
            <Text id={'nope' as 'yes'} />
          </li>
          <li>
            <Text id={'product.slugs.pro' as 'yes'} />
          </li>
        </ul>
      </Suspense>
    </main>
  );
}
// The gate may send requests as soon as it mounts, so the token comes first. If loading it fails,
// nothing is rendered.
RequestHelper.loadCsrfToken().then(() =>
  createRoot(document.getElementById('app') as HTMLElement).render(
    <TranslationGate>
      <Screen />
    </TranslationGate>,
  ),
);
