// Part of the service worker. The files of all versions lie in one store, and the one that takes over clears away what
// it does not need: also what a still newer one, whose download is under way, has stored by then. That one would not open
// without a network. So nothing is cleared meanwhile; the newer one does it when its turn comes.
addEventListener("activate", (event) => {
  if (!registration.installing) return;
  event.stopImmediatePropagation();
  event.waitUntil(clients.claim());
});
