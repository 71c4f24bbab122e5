/* Shows the notices that the service pushes while no page is open, and opens what they are about. */

self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('push', (event) => {
  const { title, ...notice } = read(event.data);
  if (title) event.waitUntil(self.registration.showNotification(title, { icon: '/favicon.svg', ...notice }));
});

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(open(event.notification.data?.on_click_path));
});

function read(data) {
  try {
    return data?.json() ?? {};
  } catch {
    return {};
  }
}

/** Brings a page of ours to the front, and to the place, or opens one. */
async function open(path) {
  const { origin } = self.location;
  const target = new URL(path ?? '/', origin);
  if (target.origin !== origin) return;
  const [page] = await self.clients.matchAll({ type: 'window' });
  if (!page) await self.clients.openWindow(target.href);
  else {
    await page.focus();
    if (path) await page.navigate(target.href);
  }
}
