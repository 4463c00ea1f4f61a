// Part of the service worker. All versions keep their files in one store. A version that takes over would delete those that
// it doesn't need. But the page that is open goes on with the files of its own version until it restarts, and a newer
// version that is still being downloaded wouldn't open without a network. So they stay until a page asks to delete them.
addEventListener("activate", (event) => {
  if (!event.isTrusted) return;
  event.stopImmediatePropagation();
  event.waitUntil(clients.claim());
});

/** The pages that came from this version. It forgets them when the browser ends it, and then deletes nothing. */
const ownPages = new Set();

addEventListener("fetch", ({ request, resultingClientId }) => {
  if (request.mode === "navigate") ownPages.add(resultingClientId);
});

addEventListener("message", (event) => {
  if (event.data?.type === "DELETE_OLD_FILES") event.waitUntil(deleteOldFiles(event));
});

async function deleteOldFiles(event) {
  const pages = await clients.matchAll({ type: "window" });
  if (registration.installing || registration.waiting || !pages.every(({ id }) => ownPages.has(id))) return;
  // What deletes them listens to this event.
  dispatchEvent(Object.assign(new Event("activate"), { waitUntil: (work) => event.waitUntil(work) }));
}

const ask = fetch;

/**
 * In place of a file, a network may give its own page or half of it, and the browser keeps that. So what isn't as it was
 * built is asked for once more, past what the browser keeps.
 */
self.fetch = async (request, options) => {
  try {
    return await ask(request, options);
  } catch (error) {
    if (!request.integrity || request.cache !== "default") throw error;
    return ask(new Request(request, { cache: "reload" }), options);
  }
};
