/*
 * Drives the control bar of a meeting in browser pages: by keyboard, under a host's restrictions,
 * at several window sizes, and with extra buttons in play. The tests join a room through shared
 * helpers, act, and then use expectations that retry, so that most steps start only once the page
 * has reached the state they need. What a person hears is read from a log region, and whether a
 * button is on from its aria-pressed. Where two people take part, the guest is the test's own page
 * and the host has a separate browser context.
 */
import type { Page } from '@playwright/test';
import { FeatureType } from '../src/core/constants/featureTypes';
import { bar, comeIn, control, HANNA, leave, ROOM, shareScreen, showControls, use } from './room';
import { axe, expect, test } from './test';

/**
 * Text is looked for anywhere in this region, so an expectation doesn't say that an announcement
 * was the latest one. Without first(), a second log on the page would make the locator ambiguous
 * and the expectation fail.
 */
const voice = (page: Page) => page.getByRole('log').first();

/** Whether the window holds every button of the bar. */
const fits = (page: Page) =>
  page.locator('.control-bar__item').evaluateAll((items) => {
    // Measured in the page, against its own innerWidth. In a window of 390 px, an item from 380 to
    // 420 doesn't fit. An item with display: none measures 0 to 0 and counts as fitting.
    const boxes = items.map((item) => item.getBoundingClientRect());
    return boxes.every(({ left, right }) => left >= 0 && right <= innerWidth);
  });

test('somebody finds, switches and leaves by keyboard, and hears what happens', async ({ page }) => {
  await comeIn(page, ROOM, { name: 'Nora Falk', withCamera: true });
  await expect(voice(page)).toContainText('The others can hear you. Your camera is on.');
  await control(page, 'More').focus();
  // The names stand in the order in which the arrow key reaches them, so a new order in the bar
  // needs a new order here. The last one, "Audio", keeps the focus for the Enter that follows.
  for (const name of ['Whiteboard', 'Share', 'Audio settings', 'Audio']) {
    await page.keyboard.press('ArrowRight');
    await expect(control(page, name)).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(control(page, 'Audio')).toHaveAttribute('aria-pressed', 'false');
  await expect(voice(page)).toContainText('You are muted.');
  await page.keyboard.press('Alt+v');
  await expect(voice(page)).toContainText('Your camera is off.');

  // The shortcut for the camera must have left the focus on "Audio": one step to the left has to
  // reach "Audio settings".
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Enter');
  // A locator is looked up anew at each use, so this one also serves for the menu that is opened a
  // second time below.
  const microphones = page.getByRole('group', { name: 'Microphone' }).getByRole('menuitemradio');
  await expect(microphones.first()).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  // Choosing an entry hands the focus back to the button. The next Enter relies on that to open
  // the menu again and see the choice kept.
  await expect(control(page, 'Audio settings')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(microphones.nth(1)).toBeChecked();
  await page.keyboard.press('Escape');

  await control(page, 'Leave').focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alertdialog', { name: 'Leave' })).toBeVisible();
  // Nothing moves the focus in between, so the dialog has to open with the focus on the button
  // that confirms.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
  await expect(voice(page)).toContainText('You have left the meeting.');
});

test('a host decides who is seen and heard, closes the door, and ends the meeting for all', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, { name: 'Nora Falk', withCamera: true });
  // The guest now has microphone, camera and screen in use, so that the host's one choice has all
  // three to take away.
  await shareScreen(guest);
  await expect(voice(guest)).toContainText('Everyone sees what you share.');

  await use(host, 'More');
  await host.getByRole('menuitem', { name: 'Moderator controls' }).click();
  // The lookahead passes over an option whose name goes on with a comma right after "Moderators";
  // without it, such an option would match as well.
  await host.getByRole('radio', { name: /^Moderators(?!,)/ }).click();
  await expect(host.getByRole('radio', { name: /^Moderators(?!,)/ })).toBeChecked();
  for (const said of ['You have stopped sharing.', 'Your camera is off.', 'You are muted.'])
    await expect(voice(guest)).toContainText(said);
  await showControls(guest);
  for (const [name, why] of [
    ['Share', 'Only moderators can share'],
    ['Video', 'Only moderators can enable their video'],
    ['Audio', 'Muted by the moderator'],
  ] as const) {
    await expect(control(guest, name)).toBeDisabled();
    await expect(control(guest, name)).toHaveAttribute('aria-description', why);
  }
  // the keys can't do what the buttons refuse
  await guest.keyboard.press('Alt+v');
  // Nothing is expected right after these two presses. Had one of them switched something on,
  // aria-pressed would show it further down.
  await guest.keyboard.press('Alt+a');

  await host.getByRole('radio', { name: /^Everyone/ }).click();
  await host.getByRole('button', { name: 'Lock', exact: true }).click();
  await expect(host.getByText('Meeting locked')).toBeVisible();
  await axe(host);
  await host.keyboard.press('Escape');
  await showControls(guest);
  await expect(control(guest, 'Audio')).toBeEnabled();
  // Being allowed to speak again switches nothing on: the button is enabled, yet stays unpressed
  // until the guest presses it.
  await expect(control(guest, 'Audio')).toHaveAttribute('aria-pressed', 'false');
  await expect(control(guest, 'Video')).toHaveAttribute('aria-pressed', 'false');

  await use(host, 'Leave');
  await host.getByRole('button', { name: 'End for all' }).click();
  for (const page of [host, guest])
    await expect(page.getByRole('heading', { name: 'Meeting ended' })).toBeVisible();
});

test('the bar folds into its menu, goes at rest, and stays while it is used', async ({ page }) => {
  await comeIn(page, ROOM, { name: 'Mira Holm' });
  for (const theme of ['light', 'dark'])
    for (const [width, height] of [
      [390, 844],
      [768, 1024],
      [1440, 900],
    ] as const) {
      // Two themes and three sizes make six rounds, each with a check for accessibility. Escape
      // ends a round, so that the next one opens the menu afresh.
      await page.setViewportSize({ width, height });
      await page.evaluate((name) => document.documentElement.setAttribute('data-theme', name), theme);
      await use(page, 'More');
      await expect.poll(() => fits(page), `${width} px`).toBe(true);
      await expect(page.getByRole('menuitem', { name: 'Meeting details' })).toBeVisible();
      await axe(page);
      await page.keyboard.press('Escape');
    }

  await use(page, 'Audio settings');
  // Six seconds without any input: an open menu must keep the bar from going away.
  await page.waitForTimeout(6_000);
  await expect(page.getByRole('menu')).toBeVisible();
  await expect(bar(page)).toBeVisible();
  await page.mouse.click(700, 300);
  await page.mouse.click(700, 300);
  await page.mouse.move(600, 300);
  await expect(bar(page)).toBeHidden();
  await showControls(page);
  await expect(bar(page)).toBeVisible();

  // whoever presses "Audio" while a menu is open is muted at once
  const audio = control(page, 'Audio');
  // The place is taken before the menu opens, and the click below goes to bare coordinates, 9 px
  // inside the button's corner. A click through the locator would wait for as long as something
  // else covered the button.
  const { x, y } = (await audio.boundingBox())!;
  const before = await audio.getAttribute('aria-pressed');
  await use(page, 'More');
  await expect(page.getByRole('menu')).toBeVisible();
  await page.mouse.click(x + 9, y + 9);
  // The state has to flip with that single click: "true" becomes "false", anything else becomes
  // "true".
  await expect(audio).toHaveAttribute('aria-pressed', String(before !== 'true'));
  await expect(page.getByRole('menu')).toHaveCount(0);
  await leave(page);
});

test('a host who has every button finds each of them at every width, in the bar or in its menu', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  // a room with several cameras
  await host.route('**/features*', async (route) => {
    // The service's real answer is kept and one feature added to its list. The route has to stand
    // before the host comes in, or the features could be asked for without it.
    const answer = await route.fetch();
    await route.fulfill({
      response: answer,
      json: [...(await answer.json()), { type: FeatureType.MULTI_CAMERA }],
    });
  });
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, { name: 'Nora Falk' });
  await shareScreen(guest);
  await use(host, 'Invite');
  // The call is what brings "Dialpad" into the bar, so that this button is among the names
  // compared below.
  await host.getByRole('textbox', { name: 'Phone number' }).fill('2025550142');
  await host.keyboard.press('Enter');
  await expect(control(host, 'Dialpad')).toBeVisible();
  await use(host, 'Invite');

  const found: string[][] = [];
  // the narrowest window of each class, and of each size of the buttons
  for (const width of [1260, 1200, 1024, 970, 760, 620, 480, 390]) {
    await host.setViewportSize({ width, height: 900 });
    // A soft expectation lets the other widths be tried after one has failed; the test still fails
    // in the end.
    await expect.soft.poll(() => fits(host), `${width} px`).toBe(true);
    // Buttons move between bar and menu some frames after the window has changed.
    await host.waitForTimeout(500);
    await use(host, 'More');
    const names = await host.locator('.control-bar__item, [role=menuitem]').allTextContents();
    // Numbers at the end are cut, so "Chat2" counts as "Chat". Sorting makes it irrelevant whether
    // a name came from the bar or the menu, but a name that appears twice at only one width still
    // makes the lists differ.
    found.push(names.map((name) => name.replace(/\d+$/, '')).sort());
    await host.keyboard.press('Escape');
  }
  for (const names of found) expect(names).toEqual(found[0]);

  // other languages have longer words
  await host.evaluate(() => {
    // The sheet is added to those already adopted, which would be lost if the list were simply
    // replaced. With 2 px more per letter, a word of eight letters grows by 16 px.
    const longer = new CSSStyleSheet();
    longer.replaceSync(
      '.control-bar__word { letter-spacing: 2px } .call-card__window * { letter-spacing: 6px }',
    );
    document.adoptedStyleSheets = [...document.adoptedStyleSheets, longer];
  });
  for (const width of [1260, 1024, 768, 480]) {
    await host.setViewportSize({ width, height: 900 });
    await expect.soft.poll(() => fits(host), `${width} px, longer words`).toBe(true);
  }
  // The wider letters still apply here, so the card has to keep its start button in view even with
  // long words.
  await host.setViewportSize({ width: 1260, height: 900 });
  await use(host, 'Record');
  const card = host.getByRole('dialog', { name: 'Recording settings' });
  await expect(card.getByRole('button', { name: 'Start recording' })).toBeInViewport({ ratio: 0.95 });
});
