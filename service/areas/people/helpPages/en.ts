/**
 * Gives the shape of the help texts and their English wording. The other languages declare their
 * tables with the same type, so a new article or label has to be added to each of them before the
 * types fit again. The page table in index.ts decides whether the entries of `text` become
 * numbered steps or paragraphs, so their order matters.
 */
interface Article {
  title: string;
  /** Markup: steps, or paragraphs. */
  text: readonly string[];
}

/**
 * The keys are fixed, but the number of entries in a `text` is not: a translation may split its
 * steps differently.
 */
export interface HelpTexts {
  nobodyHearsMe: Article;
  noScreen: Article;
  encryption: Article;
  /**
   * The two extra strings are the labels of links on the help page, whose other links use the
   * titles of the articles.
   */
  help: Article & { test: string; embedding: string };
  terms: Article;
  privacy: Article;
}

/**
 * A path inside a text, such as `/system/test`, is repeated in each translation and has to change
 * in all of them together.
 */
export const en: HelpTexts = {
  nobodyHearsMe: {
    title: 'The others can’t see or hear me',
    text: [
      'Check the microphone and camera buttons: if they are crossed out, they are off.',
      'Allow your browser to use both: press the icon next to the page’s address, then reload the page.',
      'Choose another microphone or camera with the arrow next to the button.',
      'Run the <a href="/system/test">connection test</a>.',
    ],
  },
  noScreen: {
    title: 'My screen isn’t shown',
    text: [
      'Share again, and choose your entire screen instead of a minimized window.',
      'On a Mac: open System Settings, Privacy &amp; Security, Screen Recording, and allow your browser there.',
      'You can watch a shared screen on a phone, but you can’t share the phone’s own screen from its browser.',
    ],
  },
  encryption: {
    title: 'End-to-end encryption',
    text: [
      'Every meeting is encrypted in transit. With end-to-end encryption, only the people in the meeting hold the keys, and the service can’t see or hear anything.',
      'Everyone needs Chrome, Edge or the desktop app for it. Joining by phone and recording are not available in the meantime.',
    ],
  },
  help: {
    title: 'Help',
    test: 'Test my connection',
    embedding: 'Put a meeting into my own page',
    text: ['To join by phone, call the number in your invitation and enter the access code.'],
  },
  terms: {
    title: 'Terms and conditions',
    text: [
      'No terms have been published for this site yet. An administrator can enter their address in the site’s settings.',
    ],
  },
  privacy: {
    title: 'Privacy policy',
    text: [
      'This service keeps all its data in one folder on the machine that runs it, and sends none of it elsewhere.',
    ],
  },
};
