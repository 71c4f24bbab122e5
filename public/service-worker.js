/* Shows the notices that the service pushes while no page is open, and opens what they are about. */

self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('push', (event) => event.waitUntil(show(read(event.data))));

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(open(event.notification.data ?? {}));
});

/** A page that is there answers at once. */
const ANSWER_MS = 700;

const pages = () => self.clients.matchAll({ type: 'window', includeUncontrolled: true });

function read(data) {
  try {
    return data?.json() ?? {};
  } catch {
    return {};
  }
}

async function show({ title, ...notice }) {
  // A name alone: what it told is over.
  if (!title && notice.tag)
    for (const shown of await self.registration.getNotifications({ tag: notice.tag })) shown.close();
  if (!title) return;
  // Whoever looks at a page of ours may be told there, or be reading it. It says so: its address here is its first one.
  const page = (await pages()).find(({ focused }) => focused);
  if (page && (await ask(page, { type: 'tells_of_news' }))) return;
  await self.registration.showNotification(title, { icon: '/favicon.svg', ...notice });
}

/** Brings a page of ours to the front, and to the place, or opens one. A meeting stays in its window. */
async function open(payload) {
  const { origin } = self.location;
  const target = new URL(payload.on_click_path ?? '/', origin);
  if (target.origin !== origin) return;
  const page = await findFree();
  if (!page) return void (await self.clients.openWindow(target.href));
  await page.focus();
  // It goes to the place by itself: what is being written there stays.
  if (payload.on_click_path) page.postMessage(payload);
}

/**
 * A page that can be led elsewhere, a dashboard first. Each says so itself. One that is silent may be busy with a call,
 * and a click lets us do only one thing with a window: bring this one to the front, or open another.
 */
async function findFree() {
  const all = await pages();
  const answers = await Promise.all(all.map((page) => ask(page, { type: 'is_free' })));
  return all[answers.indexOf('dashboard')] ?? all[answers.indexOf('elsewhere')];
}

/** What a page answers; nothing where nobody is signed in, or it hasn't loaded yet. */
function ask(page, question) {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = ({ data }) => resolve(data);
    setTimeout(resolve, ANSWER_MS);
    page.postMessage(question, [port2]);
  });
}
