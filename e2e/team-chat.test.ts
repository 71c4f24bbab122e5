/*
 * Lets two or three signed-in colleagues use the team chat at the same time, each in a page of
 * their own, and checks that what one does reaches the others without a reload. The small locator
 * helpers take the page as an argument, so the same question can be put to each person. Within a
 * test the steps build on one another: messages sent early are counted as unread, searched for or
 * read back later, and who has which room open decides what they see. The last test has one person
 * alone and holds back the script of the editor.
 */
import type { Page } from '@playwright/test';
import { use, write } from './room';
import { axe, expect, test } from './test';

/**
 * map returns a plain array of unknown length; the cast tells the compiler that there are exactly
 * three addresses.
 */
const [HANNA, MARTA, YUKI] = ['hanna', 'marta', 'yuki'].map((name) => `${name}@northlight.example`) as [
  string,
  string,
  string,
];
const rooms = (page: Page) => page.getByRole('navigation', { name: 'Rooms' });
/**
 * The name of a link also carries the state of the room, such as "Online" or "1 unread", which is
 * why patterns are used to ask for it.
 */
const room = (page: Page, name: string | RegExp) => rooms(page).getByRole('link', { name });
const words = (page: Page) => page.locator('#chat_list_tabpanel');
const editor = (page: Page) => page.getByRole('textbox', { name: 'Enter message...' });
const dialog = (page: Page) => page.getByRole('dialog');

test('colleagues find each other, write, and read on where they left off', async ({ newPerson }) => {
  const [hanna, marta, yuki] = [await newPerson(HANNA), await newPerson(MARTA), await newPerson(YUKI)];
  await marta.goto('/conf/chat');
  // Whoever comes for the first time is in their first channel.
  await expect(marta).toHaveURL(/\/room\/general$/);
  await hanna.goto('/conf/chat/room/901');
  // The room asked for isn't the one that opens: she lands in the general channel instead.
  await expect(hanna).toHaveURL(/\/room\/general$/);
  await expect(room(hanna, /Online.*Marta/)).toContainText('1');
  await room(hanna, /Marta/).click();
  await expect(hanna.getByRole('heading', { name: 'Marta Lindqvist' })).toBeVisible();
  await expect(words(hanna)).toContainText('Perfect.');
  await expect(words(hanna).getByText('New', { exact: true })).toBeVisible();

  // Opening a room puts the focus into the editor. The typing below relies on it, as it goes to
  // whatever has the focus.
  await expect(editor(hanna)).toBeFocused();
  // Both must have the conversation open before the typing starts, or the note about it would have
  // nowhere to show.
  await room(marta, /Hanna/).click();
  await expect(marta.getByRole('heading', { name: 'Hanna Berg' })).toBeVisible();
  await hanna.keyboard.type('See you there');
  await expect(marta.getByText('Hanna is typing.')).toBeVisible();
  await hanna.keyboard.press('Enter');
  await expect(words(marta)).toContainText('See you there');
  // She leaves the conversation so that the next message in it counts as unread for her.
  await room(hanna, /general/).click();
  // What was read there before is longer than the screen.
  await expect(words(hanna).getByText(/^Numbers for/)).toBeInViewport();
  await write(marta, 'with coffee');
  await expect(room(hanna, /Marta.*1 unread/)).toBeVisible();
  await axe(hanna);
  // A new release loads the page anew: what was begun is still there.
  await editor(hanna).click();
  await hanna.keyboard.type('Half a thought');
  await hanna.reload();
  // The draft was never sent, so it must have been kept outside the page's memory to survive the
  // reload.
  await expect(editor(hanna)).toHaveText('Half a thought');
  // Without a room in the address, the chat opens the one she was in last.
  await hanna.goto('/conf/chat');
  await expect(hanna).toHaveURL(/\/room\/general$/);

  // Nobody has written to Yuki yet, and she isn't on the page that tells of rooms.
  await yuki.goto('/conf/chat/channels');
  await hanna.getByRole('button', { name: 'Start new conversations' }).click();
  await hanna.getByRole('combobox').fill('Yuk');
  await hanna.getByRole('option', { name: 'Yuki Tanabe' }).click();
  // The list is out of its way.
  await hanna.getByRole('button', { name: 'Start', exact: true }).click({ trial: true });
  await hanna.keyboard.press('Backspace');
  // Start isn't pressed after this: the button with the name opens the conversation by itself.
  await hanna.getByRole('button', { name: 'Yuki Tanabe' }).click();
  await expect(hanna.getByRole('heading', { name: 'Yuki Tanabe' })).toBeVisible();
  await write(hanna, 'Welcome');
  // The room is new to her list and turns up there while she is on another page of the chat.
  await expect(room(yuki, /Hanna.*1 unread/)).toBeVisible();

  await room(hanna, /Marta/).click();
  await expect(hanna.getByRole('heading', { name: 'Marta Lindqvist' })).toBeVisible();
  await hanna.getByRole('searchbox', { name: 'Search messages' }).fill('coffee');
  await hanna.keyboard.press('Enter');
  await expect(hanna.getByRole('heading', { name: 'coffee' })).toBeVisible();
  await expect(words(hanna)).toContainText('with coffee');
  await words(hanna).getByRole('button', { name: 'Marta Lindqvist' }).click();
  // This message doesn't contain the searched word, so seeing it means that the conversation
  // around the hit is shown, not the results.
  await expect(words(hanna)).toContainText('See you there');
});

test('a channel is made, joined, changed and left', async ({ newPerson }) => {
  const [hanna, yuki] = [await newPerson(HANNA), await newPerson(YUKI)];
  await hanna.goto('/conf/chat/channels');
  await hanna.getByRole('button', { name: 'Create Channel', exact: true }).click();
  // Looked for within the dialog, because the page behind has a button of the same name.
  const create = dialog(hanna).getByRole('button', { name: 'Create Channel' });
  // The first press comes with an empty name: it must be refused, and the dialog must stay open.
  await create.click();
  await expect(dialog(hanna)).toContainText('Please enter a name for this channel');
  await dialog(hanna).getByRole('textbox', { name: 'Channel Name' }).fill('Night Shift!');
  await expect(dialog(hanna)).not.toContainText('Please enter a name');
  await axe(hanna, '.modal');
  await create.click();
  await expect(dialog(hanna)).toHaveCount(0);
  // The name is reduced for the address: "Night Shift!" loses its capitals, the space and the
  // exclamation mark.
  await expect(hanna).toHaveURL(/\/room\/nightshift$/);
  await expect(room(hanna, 'nightshift')).toBeVisible();

  // Somebody who isn't a member can open the channel by its address and see who is in it before
  // joining.
  await yuki.goto('/conf/chat/room/nightshift');
  await yuki.getByRole('heading', { name: 'nightshift' }).getByRole('button').click();
  await expect(dialog(yuki).getByText('Hanna Berg')).toBeVisible();
  await dialog(yuki).getByRole('button', { name: 'Join Channel' }).click();
  await write(yuki, 'Who is up?');
  await room(hanna, /nightshift/).click();
  await expect(words(hanna)).toContainText('Who is up?');
  await hanna.getByRole('heading', { name: 'nightshift' }).getByRole('button').click();
  await dialog(hanna).getByRole('textbox', { name: 'Description' }).fill('After eight');
  await dialog(hanna).getByRole('button', { name: 'Save' }).click();
  // The other person has the channel open, and gets the new description without doing anything.
  await expect(yuki.getByText('After eight')).toBeVisible();

  await hanna.getByRole('heading', { name: 'nightshift' }).getByRole('button').click();
  await dialog(hanna).getByRole('tab', { name: 'Members' }).click();
  await expect(dialog(hanna).getByText('Yuki Tanabe')).toBeVisible();
  await dialog(hanna).getByRole('button', { name: 'Leave Channel' }).click();
  await expect(room(hanna, /nightshift/)).toHaveCount(0);
  // Leaving takes the channel from her list, but the page stays on it and offers to join again.
  await expect(hanna.getByRole('button', { name: 'Join Channel' })).toBeVisible();
});

test('a meeting starts from a room, and whoever is called comes in', async ({ newPerson }) => {
  const [hanna, marta] = [await newPerson(HANNA), await newPerson(MARTA)];
  await marta.goto('/conf/chat');
  await room(marta, /Hanna/).click();
  await hanna.goto('/conf/chat');
  await room(hanna, /Marta/).click();
  // Meetings have windows of their own, so that the chat stays.
  const windowOf = (page: Page) => page.waitForEvent('popup');
  // The wait for the window starts before the click. The other way round, a window that opens
  // quickly could be missed.
  const [call] = await Promise.all([
    windowOf(hanna),
    hanna.getByRole('button', { name: 'Start a meeting' }).click(),
  ]);
  await expect(words(marta)).toContainText('Video call between Hanna Berg + Marta Lindqvist');
  const join = words(marta).getByRole('button', { name: 'Join' });
  const [other] = await Promise.all([windowOf(marta), join.click()]);
  await expect(call.getByRole('figure').filter({ hasText: 'Marta Lindqvist' })).toBeVisible();
  // Closes only the meeting window; the chat page it came from stays and is read again below.
  await other.close();
  await use(call, 'Leave');
  await call.getByRole('button', { name: 'End for all' }).click();
  await expect(words(marta)).toContainText('has ended');
});

test('whoever writes before the editor has come goes on in it @firefox', async ({ newPerson }) => {
  const hanna = await newPerson(HANNA);
  // A placeholder until the promise is made. Its function runs at once, so bring already releases
  // the request when the route below is set up.
  let bring = () => {};
  const isWanted = new Promise<void>((resolve) => {
    bring = resolve;
  });
  // Holds back the script of the rich editor until bring is called, so that all typing before that
  // meets the simple field.
  await hanna.route(/RichText-.*\.js/, async (route) => {
    await isWanted;
    await route.continue();
  });
  await hanna.goto('/conf/chat/room/general');
  await expect(editor(hanna)).toBeFocused();
  await hanna.keyboard.type('Two * two');
  await hanna.keyboard.press('Enter');
  // The asterisk has to arrive as typed, not as formatting.
  await expect(words(hanna)).toContainText('Two * two');
  await hanna.keyboard.type('See you');
  await hanna.keyboard.press('Shift+Enter');
  await hanna.keyboard.type('eight');
  // Puts the caret before "eight", in the second line, so that the text to come goes into the
  // middle and not to the end.
  await hanna.keyboard.press('Home');
  // Only form fields have a value, so this also proves that the simple field is still in use.
  await expect(editor(hanna)).toHaveValue('See you\neight');
  bring();
  // Thirteen letters at 30 ms each take about 390 ms, so the editor can take over in the middle of
  // the typing. No letter may be lost or land elsewhere.
  for (const letter of 'at half past ') await hanna.keyboard.type(letter, { delay: 30 });
  // The rich editor is an editable element, not a form field: from here on the exchange has
  // happened.
  await expect(editor(hanna)).toHaveAttribute('contenteditable', 'true');
  await expect(editor(hanna)).toBeFocused();
  await hanna.keyboard.type('- ');
  await hanna.keyboard.press('Enter');
  // Text, caret and focus have survived the change: "at half past " and "- " both stand before
  // "eight". The line break counts as a space in this comparison.
  await expect(words(hanna)).toContainText('See you at half past - eight');
});
