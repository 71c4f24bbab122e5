import { HelpLinks, Paths } from '../../src/core/constants/paths';
import { defineArea } from '../ground/area';
import { plainPage } from '../ground/plainPage';

interface HelpPage {
  path: string;
  title: string;
  /** Markup: paragraphs and lists. */
  body: string;
}

const list = (...steps: string[]) => `<ol>${steps.map((step) => `<li>${step}</li>`).join('')}</ol>`;

const articles: HelpPage[] = [
  {
    path: HelpLinks.NOBODY_HEARS_ME,
    title: 'The others can’t see or hear me',
    body: list(
      'Look at the microphone and the camera in the bar: struck through means off.',
      'Let the browser use both: press the sign beside the address, then load the page again.',
      'Choose another microphone or camera in the arrow beside the button.',
      'Run the <a href="/system/test">connection test</a>.',
    ),
  },
  {
    path: HelpLinks.SCREEN_SHARING_INACTIVE,
    title: 'My screen isn’t shown',
    body: list(
      'Share again, and choose the whole screen in place of a window that is minimised.',
      'On a Mac: open System Settings, Privacy &amp; Security, Screen Recording, and allow your browser there.',
      'Phones can watch a shared screen, but don’t share theirs in the browser.',
    ),
  },
  {
    path: HelpLinks.END_TO_END_ENCRYPTION,
    title: 'End-to-end encryption',
    body: `<p>Every meeting is encrypted on its way. With end-to-end encryption only the people in the meeting hold the
keys, and the service can’t see or hear anything.</p>
<p>Everybody needs Chrome, Edge or the desktop app for it. Calls by phone and recordings don’t work meanwhile.</p>`,
  },
];

const link = ({ path, title }: HelpPage) => `<li><a href="${path}">${title}</a></li>`;

const pages: HelpPage[] = [
  ...articles,
  {
    path: Paths.SUPPORT,
    title: 'Help',
    body: `<ul>${articles.map(link).join('')}<li><a href="/system/test">Test my connection</a></li></ul>
<p>To join by phone, call the number of your invitation and key in its access code.</p>`,
  },
  {
    path: Paths.TERMS,
    title: 'Terms and conditions',
    body: '<p>This service runs on your own machine. Whoever offers it to others puts the address of their terms into the site’s settings.</p>',
  },
  {
    path: Paths.PRIVACY_POLICY,
    title: 'Privacy policy',
    body: '<p>This service keeps all its data in one folder on the machine that runs it, and sends none of it elsewhere.</p>',
  },
];

/** The pages that a brand has until it names its own. */
export default defineArea({
  start({ http }) {
    for (const { path, title, body } of pages)
      http.get(path, { config: { page: true } }, (_, reply) => plainPage(reply, title, body));
  },
});
