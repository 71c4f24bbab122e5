/*
 * Serves a few fixed pages: help articles, the page that links to them, the terms and the privacy
 * policy. Their markup is put together once, when the module loads, and each request only hands
 * the finished text to `plainPage`. An entry in `articles` becomes both a page of its own and a
 * link on the help page.
 */
import { HelpLinks, Paths } from '../../src/core/constants/paths';
import { defineArea } from '../ground/area';
import { plainPage } from '../ground/plainPage';

interface HelpPage {
  path: string;
  title: string;
  /** Markup: paragraphs and lists. */
  body: string;
}

/**
 * Steps are markup and go in as they are: that is how a link works inside one, and why an
 * ampersand is written as an entity.
 */
const list = (...steps: string[]) => `<ol>${steps.map((step) => `<li>${step}</li>`).join('')}</ol>`;

const articles: HelpPage[] = [
  {
    path: HelpLinks.NOBODY_HEARS_ME,
    title: 'The others can’t see or hear me',
    body: list(
      'Check the microphone and camera buttons: if they are crossed out, they are off.',
      'Allow your browser to use both: press the icon next to the page’s address, then reload the page.',
      'Choose another microphone or camera with the arrow next to the button.',
      'Run the <a href="/system/test">connection test</a>.',
    ),
  },
  {
    path: HelpLinks.SCREEN_SHARING_INACTIVE,
    title: 'My screen isn’t shown',
    body: list(
      'Share again, and choose your entire screen instead of a minimized window.',
      'On a Mac: open System Settings, Privacy &amp; Security, Screen Recording, and allow your browser there.',
      'You can watch a shared screen on a phone, but you can’t share the phone’s own screen from its browser.',
    ),
  },
  {
    path: HelpLinks.END_TO_END_ENCRYPTION,
    title: 'End-to-end encryption',
    body: `<p>Every meeting is encrypted in transit. With end-to-end encryption, only the people in the meeting hold the
keys, and the service can’t see or hear anything.</p>
<p>Everyone needs Chrome, Edge or the desktop app for it. Joining by phone and recording are not available in the meantime.</p>`,
  },
];

/**
 * Title and path aren't escaped here, so a title has to do without `<` and `&`.
 */
const link = ({ path, title }: HelpPage) => `<li><a href="${path}">${title}</a></li>`;

/**
 * Built from `articles` right away, so that list has to stand above this one.
 */
const pages: HelpPage[] = [
  ...articles,
  {
    path: Paths.SUPPORT,
    title: 'Help',
    body: `<ul>${articles.map(link).join('')}<li><a href="/system/test">Test my connection</a></li><li><a href="/embedding">Put a meeting into my own page</a></li></ul>
<p>To join by phone, call the number in your invitation and enter the access code.</p>`,
  },
  {
    path: Paths.TERMS,
    title: 'Terms and conditions',
    body: '<p>No terms have been published for this site yet. An administrator can enter their address in the site’s settings.</p>',
  },
  {
    path: Paths.PRIVACY_POLICY,
    title: 'Privacy policy',
    body: '<p>This service keeps all its data in one folder on the machine that runs it, and sends none of it elsewhere.</p>',
  },
];

/** The pages that a brand has until it names its own. */
export default defineArea({
  // Paths must differ from each other and from other areas' routes: Fastify throws when the same
  // one is registered twice.
  start({ http }) {
    for (const { path, title, body } of pages)
      http.get(path, { config: { page: true } }, (_, reply) => plainPage(reply, title, body));
  },
});
