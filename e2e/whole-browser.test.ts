/*
 * Two journeys through a whole Chromium: news for somebody who looks elsewhere, and device
 * settings that outlast a visit. The first lets one person write to another and reads the notices
 * twice: from a list that an injected script keeps in the page, then from the service worker after
 * a push sent over the DevTools protocol. The second saves a microphone and two checkboxes, then
 * looks for the checkboxes after a reload and for the microphone at ROOM. Each step builds on the
 * ones before it.
 */
import type { Page } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';
import { ROOM, write } from './room';
import { expect, signIn, test } from './test';

// Only a whole browser shows the system's notices, and knows a device again after a reload.
test.use({
  launchOptions: async ({ launchOptions }, use) => use({ ...launchOptions, executablePath: findChromium() }),
});

const words = (page: Page) => page.locator('#chat_list_tabpanel');

test('news reach whoever looks elsewhere, and lead there without ending a meeting', async ({ newPerson }) => {
  const [hanna, marta] = [
    await newPerson('hanna@northlight.example'),
    await newPerson('marta@northlight.example'),
  ];
  await marta.context().grantPermissions(['notifications']);
  // Runs in each new document before the page's own scripts, so it has to be added before goto().
  // The list starts empty again with each page load.
  await marta.addInitScript(() => {
    const shown: Notification[] = [];
    const Real = Notification;
    class Watched extends Real {
      constructor(title: string, options?: NotificationOptions) {
        super(title, options);
        shown.push(this);
      }
    }
    Object.assign(window, { Notification: Watched, shown });
  });
  // Notification objects can't leave evaluate() as they are, so plain pairs of title and body do.
  const notices = () =>
    marta.evaluate(() =>
      (window as never as { shown: Notification[] }).shown.map(({ title, body }) => [title, body]),
    );
  await marta.goto('/conf/chat/room/general');
  await expect(words(marta)).toContainText('The new studio');
  await hanna.goto('/conf/chat/room/general');
  await write(hanna, 'you are reading this');
  await expect(words(marta)).toContainText('you are reading this');
  await hanna.getByRole('navigation', { name: 'Rooms' }).getByRole('link', { name: /Marta/ }).click();
  await write(hanna, 'a word with you');
  // Exactly one pair: the line that Marta was reading in the room must not have raised a notice
  // too.
  await expect.poll(notices).toEqual([['Hanna Berg', 'a word with you']]);
  await marta.evaluate(() =>
    (window as never as { shown: Notification[] }).shown[0]!.onclick?.(new Event('click')),
  );
  await expect(marta.getByRole('heading', { name: 'Hanna Berg' })).toBeVisible();

  // Pushed by the browser's own service, the same comes to a window in which only a meeting is.
  const cdp = await marta.context().newCDPSession(marta);
  // Listens before ServiceWorker.enable is sent, which reports the registrations already there: a
  // later listener could miss them and wait in vain.
  const registered = new Promise<string>((resolve) =>
    cdp.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId);
    }),
  );
  await cdp.send('ServiceWorker.enable');
  const registrationId = await registered;
  await marta.goto('/conf/call/4829153301?skipJoin=true&mute=camera');
  // The worker parses this as JSON, takes out the title and hands the rest to showNotification().
  const data = JSON.stringify({ title: 'Hanna Berg', body: 'still there?', tag: 'chat message 1' });
  const { origin } = new URL(marta.url());
  await cdp.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data });
  const pushed = () =>
    marta.evaluate(async () => {
      // What the worker shows is listed by its registration, not in the page's `shown`.
      const worker = await navigator.serviceWorker.ready;
      return (await worker.getNotifications()).map(({ title, body }) => [title, body]);
    });
  await expect.poll(pushed).toContainEqual(['Hanna Berg', 'still there?']);
});

test('chosen devices hold from the next visit on', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/settings/general/audio_video_settings');
  const microphone = page.getByRole('combobox', { name: 'Microphone' });
  const chosen = microphone.getByRole('option', { selected: true });
  const hasPushToTalk = page.getByRole('checkbox', { name: /SPACE/ });
  const hasQuiet = page.getByRole('checkbox', { name: /Noise cancellation/ });
  const open = (name: string) => page.getByRole('link', { name, exact: true }).click();
  await microphone.selectOption('Fake Audio Input 2');
  await open('Account settings');
  await open('Audio & video settings');
  // Input 2 was chosen but not saved, so coming back to the screen brings the default again.
  await expect(chosen).toHaveText('Fake Default Audio Input');
  await microphone.selectOption('Fake Audio Input 1');
  await hasPushToTalk.uncheck();
  await hasQuiet.uncheck();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  // A reload straight after the click could cut the saving short.
  await expect(page.getByText('Your settings have been saved')).toBeVisible();
  await page.reload();
  await expect(hasPushToTalk).not.toBeChecked();
  await expect(hasQuiet).not.toBeChecked();
  await page.goto(ROOM);
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await expect(chosen).toHaveText('Fake Audio Input 1');
});
