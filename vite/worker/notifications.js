// Part of the service worker. It shows what the server tells this device, also while the application is closed, and opens
// the application when somebody taps on it. A message is JSON: { title, body, link, params }.

addEventListener("push", (event) => {
  let message;
  try {
    message = event.data.json();
  } catch {
    return;
  }
  const { title, body, link, params } = message ?? {};
  if (typeof title !== "string") return;
  event.waitUntil(registration.showNotification(title, { body, data: { link, params } }));
});

addEventListener("notificationclick", (event) => {
  const { notification } = event;
  notification.close();
  event.waitUntil(openNotification(notification.data));
});

/** Other pages of this address show documents, or the demo's devices. */
const isApplication = ({ url }) => /^\/((lists|schedule)\b.*)?$/.test(new URL(url).pathname);

async function openNotification(data) {
  // A page that is still starting would miss the message.
  const { held } = await navigator.locks.query();
  const isHeard = held.some(({ name }) => name === "kevra-notifications");
  const page = isHeard && (await clients.matchAll({ type: "window" })).find(isApplication);
  if (!page) return clients.openWindow(`/?notification=${encodeURIComponent(JSON.stringify(data))}`);
  page.postMessage({ notification: data });
  return page.focus();
}
