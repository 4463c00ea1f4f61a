import type { Position, PositionPermission } from "./types";

export type * from "./types";

const OLDEST = 30_000;

const toPermission = (state: PermissionState): PositionPermission => (state === "prompt" ? "unasked" : state);

/** Null in browsers that don't tell. */
async function readStatus(): Promise<PermissionStatus | null> {
  try {
    return await navigator.permissions.query({ name: "geolocation" });
  } catch {
    return null;
  }
}

export const position: Position = {
  watch(listener) {
    let id = 0;
    const end = () => navigator.geolocation.clearWatch(id);
    // Browsers end for good what people refuse, so each answer begins anew.
    const stop = position.subscribePermission(() => {
      end();
      id = navigator.geolocation.watchPosition(
        ({ coords: { latitude, longitude, accuracy } }) => listener({ latitude, longitude, accuracy }),
        () => {},
        { maximumAge: OLDEST },
      );
    });
    return () => {
      stop();
      end();
    };
  },
  subscribePermission(listener) {
    const ending = new AbortController();
    void readStatus().then((status) => {
      const report = () => {
        if (!ending.signal.aborted) listener(toPermission(status?.state ?? "prompt"));
      };
      status?.addEventListener("change", report, ending);
      report();
    });
    return () => ending.abort();
  },
};
