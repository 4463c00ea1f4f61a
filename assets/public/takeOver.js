// Part of the service worker. All versions keep their files in one store. A version that takes over deletes the files
// that it doesn't need, also those of a newer version that is still being downloaded, which then wouldn't open without
// a network. So nothing is deleted during such a download; the newer version does it when it takes over.
addEventListener("activate", (event) => {
  if (!registration.installing) return;
  event.stopImmediatePropagation();
  event.waitUntil(clients.claim());
});
