import { comeIn, control, expectToArrive, HANNA, ROOM, showControls, use, write } from './room';
import { axe, expect, test } from './test';

test('a host goes live, and somebody without a seat watches, writes, votes, and comes back after an outage', async ({
  page: viewer,
  newPerson,
}) => {
  test.setTimeout(300_000);
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  const stream = ROOM.replace('/conf/call', '/livestream');
  await viewer.goto(stream);
  await expect(viewer.getByText('The live stream has not started')).toBeVisible();

  await use(host, 'Stream');
  const card = host.getByRole('dialog', { name: 'Live streaming settings' });
  await axe(host, '.call-card');
  await card.getByRole('button', { name: 'Go live!' }).click();

  // the browser that films the meeting takes its time on a busy machine
  const film = viewer.locator('video');
  await expect(film).toBeVisible({ timeout: 150_000 });
  const time = () => film.evaluate((video: HTMLVideoElement) => video.currentTime);
  const playsOn = async () => {
    const before = await time();
    await expect.poll(time, { timeout: 60_000 }).toBeGreaterThan(before + 1);
  };
  await playsOn();
  await axe(viewer);

  // Strangers with the plain link read nothing of what is written in the meeting.
  await expect(viewer.getByRole('button', { name: /^Chat/ })).toHaveCount(0);
  await viewer.goto(`${stream}?chat=true`);
  await expect(film).toBeVisible();
  await write(viewer, 'Greetings from afar');
  await use(host, /^Chat/);
  await expectToArrive(viewer, host, 'Greetings from afar');
  await host.locator('input[type=file]').setInputFiles('public/images/pormiel/show-placeholder.png');
  await viewer.getByRole('button', { name: /^Preview show-placeholder/ }).click();
  await expect(viewer.getByRole('dialog', { name: /show-placeholder/ })).toBeVisible();
  await viewer.keyboard.press('Escape');
  await showControls(host);
  await expect(control(host, /^Participants/)).toContainText('2');

  await use(host, /^Polls/);
  const polls = host.getByRole('complementary', { name: 'Polls' });
  await polls.getByRole('button', { name: 'Create poll' }).click();
  for (const words of ['Louder?', 'Yes']) {
    await host.keyboard.type(words);
    await host.keyboard.press('Enter');
  }
  await host.keyboard.type('No');
  await polls.getByRole('button', { name: 'Start poll' }).click();
  await viewer.getByRole('alert').filter({ hasText: 'Louder?' }).click();
  await viewer.getByRole('complementary', { name: 'Polls' }).getByRole('button', { name: /Yes/ }).click();
  await expect(polls.getByText('1 of 1 voted')).toBeVisible();

  await viewer.context().setOffline(true);
  await expect
    .poll(async () => {
      const before = await time();
      await viewer.waitForTimeout(500);
      return (await time()) - before;
    })
    .toBe(0);
  await viewer.context().setOffline(false);
  await playsOn();

  await use(host, 'Stream');
  await host.getByRole('button', { name: 'End live stream' }).click();
  await host.getByRole('dialog').getByRole('button', { name: /sure/ }).click();
  await expect(viewer.getByText('The show has ended.')).toBeVisible({ timeout: 60_000 });
});
