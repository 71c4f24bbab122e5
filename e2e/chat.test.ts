/*
 * Tries the chat of a meeting between a host and guests: public and private messages, files, long
 * histories, a lost connection and notices. Each test has a host and a room of its own, so no
 * messages are left over from another test. What one person writes is checked on the pages of
 * those who should see it and, for private messages, of one who should not. Where timing matters,
 * the test holds back uploads or older messages itself, or cuts the connection, and lets go once
 * it has seen the state in between.
 */
import { writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { openCable } from './cable';
import { comeIn, control, expectToArrive, showControls, use, write } from './room';
import { axe, expect, test } from './test';

/**
 * The place in the list gives the room: ines at 0 gets 4829153301 + 4 * 7654321 = 4859770585,
 * jonas the number 7654321 above it.
 */
const [INES, JONAS, KWAME, LEILA, OSKAR] = ['ines', 'jonas', 'kwame', 'leila', 'oskar'].map(
  (name, place) => ({
    email: `${name}@northlight.example`,
    room: `/conf/call/${4_829_153_301 + 7_654_321 * (4 + place)}`,
  }),
) as [Host, Host, Host, Host, Host];
interface Host {
  email: string;
  room: string;
}

const editor = (page: Page) => page.getByRole('textbox', { name: 'Enter message...' });
const list = (page: Page) => page.locator('#chat_list_tabpanel');

async function openChat(page: Page) {
  // The button is found by how its name begins, since a count of unread messages may follow.
  await use(page, /^Chat/);
  // Tests type straight after opening, so the focus has to be in the editor by then.
  await expect(editor(page)).toBeFocused();
}

test('people write to all and to one of them, and see who writes', async ({ newPerson }) => {
  const host = await newPerson(INES.email);
  await comeIn(host, INES.room);
  await openChat(host);
  const [nora, elias] = [await newPerson(), await newPerson()];
  await comeIn(nora, INES.room, { name: 'Nora Falk' });
  await comeIn(elias, INES.room, { name: 'Elias Stern' });

  // Stars turn into emphasis, whereas tags have to arrive as the characters that were typed.
  await write(host, 'see *this* <b>now</b>');
  await expect(list(host)).toContainText('see this <b>now</b>');
  await expect(list(host).locator('em')).toHaveText('this');
  // Announced to whoever isn't reading, and counted.
  const notice = nora.getByRole('alert').filter({ hasText: 'see this' });
  await expect(notice).toContainText('Ines Duarte:');
  // it stays while the pointer is on it
  await notice.hover();
  await showControls(nora);
  await expect(control(nora, /^Chat/)).toContainText('1');
  await notice.click();
  await expect(list(nora)).toContainText('see this <b>now</b>');
  // Single keys with pauses in between, as from a person, so that the host can be told of the
  // typing before the message is sent.
  await editor(nora).pressSequentially('well', { delay: 30 });
  await expect(host.getByText('Nora is typing.')).toBeVisible();
  await nora.keyboard.press('Shift+Enter');
  await nora.keyboard.type('done');
  await nora.keyboard.press('Enter');
  await expect(list(host).locator('.item--message').last()).toContainText('well\ndone');
  await axe(host, '.panel');

  await host.getByRole('button', { name: 'Chat mode' }).click();
  await host.getByRole('menuitemradio', { name: /Public & Private Chat/ }).click();
  await host.getByRole('tab', { name: 'Private Chat' }).click();
  // In private chat there is nothing to write in until a person has been chosen.
  await expect(editor(host)).toHaveCount(0);
  await axe(host, '.panel');
  await host
    .locator('#chat_private_tabpanel')
    .getByRole('button', { name: /Elias Stern/ })
    .click();
  await expect(host.getByText('Only Elias Stern can see your private chat messages.')).toBeVisible();
  await write(host, 'between us');
  // The click on the notice leads into the private chat, so the answer goes to the host alone.
  await elias.getByRole('alert').filter({ hasText: 'between us' }).click();
  await write(elias, 'of course');
  await expect(list(host)).toContainText('of course');
  // What falls on the panel goes to the same person.
  const files = await host.evaluateHandle(() => {
    const transfer = new DataTransfer();
    transfer.items.add(new File(['1'], 'offer.txt'));
    return transfer;
  });
  await list(host).dispatchEvent('drop', { dataTransfer: files });
  await expect(list(elias)).toContainText('offer.txt');
  await expect(nora.getByText(/between us|offer/)).toHaveCount(0);
  // The whole text is compared, so a count behind the name, which would give the private messages
  // away, fails as well.
  await expect(nora.getByRole('tab', { name: 'Private Chat' })).toHaveText('Private Chat');

  await editor(elias).click();
  await elias.keyboard.type('just you');
  await host.getByRole('button', { name: 'Chat mode' }).click();
  await host.getByRole('menuitemradio', { name: /Disable all chat/ }).click();
  await expect(nora.getByText('Chat is disabled')).toBeVisible();
  await expect(editor(elias)).toHaveCount(0);
  // What was begun waits for its one reader, whatever becomes of the chat meanwhile.
  await elias.keyboard.type('? ');
  await elias.keyboard.press('Enter');
  await host.getByRole('button', { name: 'Chat mode' }).click();
  await host.getByRole('menuitemradio', { name: /Public & Private Chat/ }).click();
  await expect(editor(elias)).toHaveText('just you');
  await editor(elias).click();
  await elias.keyboard.press('Enter');
  await expect(list(host)).toContainText('just you');
  await expect(nora.getByText('just you')).toHaveCount(0);
});

test('files come with their progress, open, and can be taken back', async ({ newPerson }, info) => {
  const host = await newPerson(JONAS.email);
  await comeIn(host, JONAS.room);
  await openChat(host);
  const nora = await newPerson();
  await comeIn(nora, JONAS.room, { name: 'Nora Falk' });
  await openChat(nora);

  // The message is held back on its way, so that both see it there.
  let letGo = () => {};
  // The function given to a promise runs at once, so letGo is the real one before any upload can
  // wait for it.
  const isHeld = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await host.route('**/uploads/*', async (route) => {
    await isHeld;
    await route.continue();
  });
  // Paths, for a busy machine takes minutes to hand over as many bytes.
  const [wall, film] = [info.outputPath('wall.jpg'), info.outputPath('film.bin')];
  const picture = await host.request.get('/images/backgrounds/gallery.jpg');
  await writeFile(wall, await picture.body());
  // 41 * 1024 * 1024 are 42,991,616 bytes, just above the limit. The picture chosen along with it
  // has to go through all the same.
  await writeFile(film, Buffer.alloc(41 * 1024 * 1024));
  await host.locator('input[type=file]').setInputFiles([wall, film]);
  await expect(host.getByText('film.bin is too large. The limit is 40 MB.')).toBeVisible();
  for (const page of [host, nora])
    await expect(list(page).getByRole('progressbar', { name: 'wall.jpg' })).toBeVisible();
  await expect(list(nora)).toContainText('Uploading...');
  letGo();

  const preview = list(nora).getByRole('button', { name: 'Preview wall.jpg' });
  // An image is complete when the browser has finished loading it, so this waits for more than its
  // element.
  await expect(preview.getByRole('img', { name: 'wall.jpg' })).toHaveJSProperty('complete', true);
  await preview.click();
  const dialog = nora.getByRole('dialog', { name: 'Preview - wall.jpg' });
  await expect(dialog.getByRole('link', { name: /Download/ })).toBeVisible();
  await axe(nora, '[role=dialog]');
  await nora.keyboard.press('Escape');
  // Removing is offered to the sender and not to the reader.
  await expect(list(nora).getByRole('button', { name: 'Remove attachment' })).toHaveCount(0);
  await list(host).getByRole('button', { name: 'Remove attachment' }).click();
  await expect(host.getByText('File deleted')).toBeVisible();
  for (const page of [host, nora]) await expect(list(page)).not.toContainText('wall.jpg');
});

test('older messages come in above what is read, and new ones below', async ({ newPerson }) => {
  const host = await newPerson(KWAME.email);
  await comeIn(host, KWAME.room);
  await openChat(host);
  const nora = await newPerson();
  // A long history, without an hour of writing; older pages come when the test says so.
  let letGo = () => {};
  const isAsked = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // Stands in for the history on the server, for nora alone; what is written during the test still
  // reaches her.
  await nora.route('**/chat_messages?*', async (route) => {
    const query = new URL(route.request().url()).searchParams;
    const before = Number(query.get('fetch_messages_before_id') ?? 101);
    if (before <= 100) await isAsked;
    // Near the beginning fewer are left: before 11 there are ten, 1 to 10, and before 1 there are
    // none.
    const json = Array.from({ length: Math.min(25, before - 1) }, (_, place) => {
      const id = Math.max(1, before - 25) + place;
      return {
        id,
        content: `line ${id}.`,
        message_type: 'user_message',
        chat_room_id: Number(query.get('chat_room_id')),
        person_id: id % 2,
        name: 'Kwame Boateng',
        timestamp: new Date(Date.now() - 1e7 + id * 1e4).toISOString(),
      };
    });
    // Asked for anything newer, it has nothing, so the made-up lines don't come in twice.
    await route.fulfill({ json: query.has('fetch_messages_after_id') ? [] : json });
  });
  await comeIn(nora, KWAME.room, { name: 'Nora Falk' });
  await openChat(nora);
  const line = (id: number) => nora.getByText(`line ${id}.`, { exact: true });
  await expect(line(100)).toBeInViewport();

  await list(nora).evaluate((element) => {
    element.scrollTop = 20;
  });
  await expect(list(nora)).toContainText('Loading...');
  const place = async () => (await line(78).boundingBox())?.y ?? 0;
  const before = await place();
  letGo();
  await expect(line(51)).toHaveCount(1);
  await expect(list(nora)).not.toContainText('Loading...');
  // What said that they were loading has gone from above.
  await expect.poll(async () => Math.abs((await place()) - before)).toBeLessThan(2);

  // Nora has scrolled up, so the new message must not pull her down; a button offers the way
  // instead.
  await write(host, 'the latest');
  await nora.getByRole('button', { name: 'See new messages.' }).click();
  await expect(list(nora).getByText('the latest')).toBeInViewport();
});

test('a dropped connection loses no message, in no direction', async ({ newPerson, product }) => {
  const host = await newPerson(LEILA.email);
  await comeIn(host, LEILA.room);
  await openChat(host);
  const cable = await openCable(product.url);
  const nora = await newPerson();
  // Only nora goes through the cable. The host talks to the service directly and stays connected
  // when it is pulled out.
  await comeIn(nora, cable.url + LEILA.room, { name: 'Nora Falk' });
  await openChat(nora);
  await write(host, 'before');
  await expect(list(nora)).toContainText('before');

  cable.pullOut();
  await expect(nora.getByText(/^Disconnected from chat/)).toBeVisible();
  // One message in each direction while the line is dead: nora has to fetch the first later, and
  // her page has to keep the second and send it again.
  await write(host, 'missed');
  await write(nora, 'from the dark');
  await expect(list(nora)).toContainText('Sending...');
  cable.plugIn();
  await expect(list(nora)).toContainText('missed');
  await expectToArrive(nora, host, 'from the dark');
  // Sending again must not leave a second copy.
  await expect(list(nora).getByText('from the dark')).toHaveCount(1);
  await expect(list(nora)).not.toContainText('Sending...');
  cable.close();
});

test('whoever looks elsewhere hears of a message from the system', async ({ newPerson }) => {
  const host = await newPerson(OSKAR.email);
  await comeIn(host, OSKAR.room);
  const nora = await newPerson();
  // Has to be in place before the page loads, as the page would otherwise find the browser's own
  // Notification.
  await nora.addInitScript(() => {
    const shown: string[] = [];
    class Notice {
      /**
       * Permission counts as given, so no question of the browser gets in the way.
       */
      static permission = 'granted';
      constructor(title: string, { body }: NotificationOptions) {
        shown.push(`${title}: ${body}`);
      }
      close() {}
    }
    Object.assign(window, { Notification: Notice, shown });
    // Makes the page believe that nobody is looking at it, though the test keeps it open.
    document.hasFocus = () => false;
  });
  await comeIn(nora, OSKAR.room, { name: 'Nora Falk' });
  await openChat(host);
  await write(host, 'are you there?');
  await expect
    .poll(() => nora.evaluate(() => (window as unknown as { shown: string[] }).shown))
    .toEqual(['Oskar Lund sent a message: are you there?']);
});
