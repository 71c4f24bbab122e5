/*
 * Runs imports from end to end against a small web server on this machine, which plays the site
 * that a podcast moves away from. Requests go in through the cable channel as a host's page would
 * send them, and results are read back over HTTP. The tests share one service and one host, so an
 * import has to be finished before the next test asks for another, or the answer would be that one
 * is already running. The last test needs no server and checks `plainNotes` alone.
 */
import { readFileSync } from 'node:fs';
import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { startTestService, Visitor } from '../../../../testing';
import { accountToken } from '../../../people/accounts/accountToken';
import { plainNotes } from './plainNotes';
import { readFeed } from './readFeed';

const sound = readFileSync('public/sounds/hold_music/quiet_harbour.mp3');
const cover = readFileSync('public/images/pormiel/show-placeholder.png');

/**
 * Six in the morning EST is 11:00 UTC, which the test below expects of the episode from the 15th.
 */
const item = (title: string, day: number, more = '') => `<item>
  <title>${title}</title><pubDate>Tue, ${day} Dec 2026 06:00:00 EST</pubDate>
  <guid>old-${day}</guid>${more}</item>`;
/**
 * Packs the awkward cases into one feed: a Latin-1 encoding, entities that the file defines
 * itself, relative addresses, items with the oldest first, and one item without sound. A relative
 * `sound.mp3` is resolved against `/moved/feed.xml`, becomes `/moved/sound.mp3` and is then
 * redirected to `/sound.mp3`.
 */
const feed = `<?xml version="1.0" encoding="ISO-8859-1"?>
<!DOCTYPE rss [<!ENTITY secret SYSTEM "file:///etc/hostname"><!ENTITY ten "&secret;&secret;">]>
<rss version="2.0" xmlns:itunes="http://www.itunes.com/dtds/podcast-1.0.dtd"><channel>
  <title>Caf\xe9 &amp; Co &ten;</title>
  <description><![CDATA[<p>Two people.</p><p>One <b>table</b>.</p>]]></description>
  <language>fr</language><itunes:author>Ren\xe9e</itunes:author>
  <itunes:category text="Arts"><itunes:category text="Food"/></itunes:category>
  <itunes:image href="/moved/cover.png"/>
  ${item('Older', 1, '<enclosure url="/moved/sound.mp3" type="audio/mpeg" length="1"/>')}
  ${item('Gone', 8, '<enclosure url="/gone.mp3"/>')}
  ${item('Expired', 9, '<enclosure url="/expired.mp3"/>')}
  ${item('Newer', 15, '<description>One\nTwo</description><enclosure url="sound.mp3"/>')}
  ${item('Only words', 22)}
</channel></rss>`;

let service: Awaited<ReturnType<typeof startTestService>>;
let host: Visitor;
let elsewhere: Server;
let site: string;
/**
 * While this is true, one sound is missing and another is a page of HTML. Turning it false repairs
 * both for the second attempt.
 */
let isGone = true;
const answer: RequestListener = ({ url = '' }, reply) => {
  // Built again for each request, so that a change of `isGone` shows at once.
  const files: Record<string, Buffer | string> = {
    '/feed.xml': Buffer.from(feed, 'latin1'),
    '/sound.mp3': sound,
    '/cover.png': cover,
    '/page': '<html><body>Hello</body></html>',
    '/empty.xml': '<rss><channel><title>Nothing yet</title></channel></rss>',
    '/expired.mp3': isGone ? '<!doctype html><p>Sign in' : sound,
    ...(!isGone && { '/gone.mp3': sound }),
  };
  // `/moved/cover.png` leads on to `/cover.png`, so redirects are followed for the feed, the cover
  // and the sounds alike.
  if (url.startsWith('/moved')) reply.writeHead(302, { location: url.slice('/moved'.length) }).end();
  else if (url === '/inside') reply.writeHead(301, { location: 'http://10.0.0.1/feed.xml' }).end();
  else if (url in files) reply.end(files[url]);
  else reply.writeHead(404).end();
};

beforeAll(async () => {
  elsewhere = createServer(answer);
  // Port 0 lets the system choose a free one, which is known only once the server listens.
  await new Promise<void>((ready) => elsewhere.listen(0, '127.0.0.1', ready));
  site = `http://127.0.0.1:${(elsewhere.address() as AddressInfo).port}`;
  service = await startTestService();
  host = await Visitor.open(service, 'oskar@northlight.example');
});
afterAll(async () => {
  elsewhere.close();
  await service.close();
});
// The next test begins by expecting loopback addresses to be refused, so the variable must not
// outlive the test that set it.
afterEach(() => vi.unstubAllEnvs());

/**
 * Gives back the first message that follows the request. The token is made for `id`, so another
 * visitor has to come with the id of their own account.
 */
async function ask(url: string, visitor = host, id = 19) {
  const channel = visitor.subscribe('ShowImportChannel', { account_token: accountToken(service, id) });
  await channel.confirmed;
  channel.perform('import', { url });
  const said = await channel.next();
  channel.socket.close();
  return said;
}
const showOf = async () => (await host.get('/shows/cafe-co-ten')).body;

test('a podcast comes with its cover, its episodes and their sound, and says what it could not get', async () => {
  vi.stubEnv('IMPORT_FROM_LOOPBACK', 'yes');
  // This answer comes as soon as the show exists. Its parts are still being fetched, hence the
  // polling below.
  expect(await ask(`${site}/moved/feed.xml`)).toEqual({ event: 'validated' });
  await expect.poll(async () => (await showOf()).rss_import_status, { timeout: 20_000 }).toBe('done');
  // Five parts are the cover and four episodes, as the item without sound is left out. `done`
  // counts the failed ones too, so it reaches 5 with only two episodes there. The entity that the
  // file defines stays in the name as plain text.
  expect(await showOf()).toMatchObject({
    name: 'Café & Co &ten;',
    description: 'Two people.\n\nOne table.',
    show_category_relationships: [{ show_category_id: 1 }],
    image: expect.stringMatching(/^\/files\//),
    podcast_episode_count: 2,
    rss_import: {
      total: 5,
      done: 5,
      failures: [
        { subject: 'Expired', reason: 'This file is neither an MP3 nor an M4A.' },
        { subject: 'Gone', reason: 'Nothing was found at this address.' },
      ],
    },
  });
  const { body: show } = await host.get('/shows/cafe-co-ten');
  const { body: episodes } = await host.get(`/episodes?show_id=${show.id}`);
  expect(episodes).toMatchObject([
    { subject: 'Newer', agenda: 'One\nTwo', start_time: '2026-12-15T11:00:00.000Z' },
    { subject: 'Older' },
  ]);
  const heard = await host.fetch(episodes[0].sounds[0].url, { redirect: 'follow' });
  expect(Buffer.from(await heard.arrayBuffer()).equals(sound)).toBe(true);
  // The guid of the old feed has to survive, or players would take the episodes for new ones.
  const own = await (await host.fetch(`/${show.rss}`)).text();
  expect(own).toContain('<guid isPermaLink="false">old-15</guid>');
  expect(own).toContain('<itunes:author>Renée</itunes:author>');
  // what its own feed says of it comes back as it was
  expect(readFeed(Buffer.from(own), site)).toMatchObject({
    description: 'Two people.\n\nOne table.',
    language: 'fr',
    episodes: [{ agenda: 'One\nTwo' }, {}],
  });

  isGone = false;
  await host.put('/shows/cafe-co-ten/import', { again: true });
  // With nothing failed and nothing older left out, the record of the import is dropped, so the
  // field turns null and doesn't stay at a finished state.
  await expect.poll(async () => (await showOf()).rss_import, { timeout: 20_000 }).toBeNull();
  expect(await showOf()).toMatchObject({ podcast_episode_count: 4, rss_import_status: null });
}, 60_000);

test('an address that leads into a network, or to no podcast, is refused with the reason', async () => {
  // Compared at the end: a refused address must not leave a show behind.
  const shows = service.tables.shows.count({});
  const isPrivate = 'This address does not lead to the public internet.';
  const isLoopback = [
    site,
    'http://localhost:1/',
    'http://[::1]/',
    'http://[::ffff:127.0.0.1]/',
    'http://2130706433/',
  ];
  for (const url of [
    ...isLoopback,
    'http://169.254.169.254/latest/meta-data',
    'https://192.168.1.1/',
    'http://[fd00::1]/',
  ])
    expect(await ask(url), url).toEqual({ event: 'errors', error: isPrivate });

  // From here on loopback is let through, so the other reasons can be reached. `/inside` is still
  // refused, because its redirect leads to a private network: the target is checked as well as the
  // first address.
  vi.stubEnv('IMPORT_FROM_LOOPBACK', 'yes');
  for (const [url, error] of [
    ['file:///etc/passwd', /^This is no web address/],
    ['', /^This is no web address/],
    [`${site}/inside`, isPrivate],
    [`${site}/none.xml`, /^Nothing was found/],
    [`${site}/page`, /^This address does not lead to the feed/],
    [`${site}/empty.xml`, /no episodes/],
    ['http://127.0.0.1:1/', /does not answer/],
  ] as const)
    expect(await ask(url), url).toEqual({ event: 'errors', error: expect.stringMatching(error) });
  expect(service.tables.shows.count({})).toBe(shows);
});

test('the example is there without any feed elsewhere, for those who have podcasts', async () => {
  const example = `${service.url}/feeds/example.xml`;
  expect(await ask(example)).toEqual({ event: 'validated' });
  expect((await host.get('/shows')).body).toContainEqual(
    expect.objectContaining({ name: 'Harbour Notes', podcast_episode_count: 2 }),
  );
  const marta = service.data.accounts.find(({ person }) => person.email === 'marta@northlight.example')!;
  const outsider = await Visitor.open(service, marta.person.email);
  // The feature is checked before the example is recognised, so an account without it doesn't get
  // the example either.
  expect(await ask(example, outsider, marta.id)).toMatchObject({ event: 'errors' });
});

// The `<3` in the first case is no tag, since a letter would have to follow the bracket, so its
// line break is kept. In HTML, line breaks come from the tags alone, scripts vanish, and a link
// that isn't a web address leaves just its words.
test.each([
  ['Plain & simple\nSecond line <3', 'Plain & simple\nSecond line <3'],
  ['<p>One<br/>two</p>\n<ul><li>a</li>\n<li>b</li></ul><script>alert(1)</script>', 'One\ntwo\n\n- a\n- b'],
  [
    'See <a href="https://a.example/x">the map</a>, <a href="javascript:x()">this</a>',
    'See the map (https://a.example/x), this',
  ],
])('notes keep their lines and links: %j', (notes, text) => {
  expect(plainNotes(notes)).toBe(text);
});
