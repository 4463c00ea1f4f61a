import type { ShowPortalAsync } from "../../components/portal/host";

/** Where a label's window is open, or about to be. */
const places = new WeakSet<ShowPortalAsync>();

/** For what a press on a label opens: whoever taps twice opens it once. Ends when it is closed. */
export async function openOnce(show: ShowPortalAsync, open: () => Promise<unknown>): Promise<void> {
  if (places.has(show)) return;
  places.add(show);
  try {
    await open();
  } finally {
    places.delete(show);
  }
}
