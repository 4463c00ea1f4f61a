import {
  Accuracy,
  enableNetworkProviderAsync,
  getForegroundPermissionsAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from "expo-location";
import { appState } from "../appState";
import { createListeners } from "../listeners";
import { askInTurn } from "../permissions/askInTurn";
import type { DevicePosition, Position, PositionPermission } from "./types";

export type * from "./types";

/** Metres. Geofences are much larger, and each report costs battery. */
const MOVE_THAT_MATTERS = 50;

const answers = createListeners<PositionPermission>();

const toPermission = ({ granted, status }: LocationPermissionResponse): PositionPermission =>
  granted ? "granted" : status === "undetermined" ? "unasked" : "denied";

async function ask(): Promise<void> {
  const answer = await askInTurn(requestForegroundPermissionsAsync, getForegroundPermissionsAsync);
  answers.tell(toPermission(answer));
  if (answer.granted) await enableNetworkProviderAsync();
}

const follow = (listener: (position: DevicePosition) => void): (() => void) => {
  const watching = watchPositionAsync(
    {
      accuracy: Accuracy.Balanced,
      distanceInterval: MOVE_THAT_MATTERS,
      // `ask` does so once. Here people would be asked again each time they have refused.
      mayShowUserSettingsDialog: false,
    },
    ({ coords: { latitude, longitude, accuracy } }) => listener({ latitude, longitude, accuracy }),
  ).catch(() => null);
  return () => void watching.then((subscription) => subscription?.remove());
};

// Without a position the screens that need one say so.
export const position: Position = {
  watch(listener) {
    let end = (): void => {};
    // Systems end for good what people refuse or switch off, so each answer and each return begins anew.
    const stop = position.subscribePermission((permission) => {
      end();
      end = permission === "granted" ? follow(listener) : () => {};
    });
    ask().catch(() => {});
    return () => {
      stop();
      end();
    };
  },
  subscribePermission(listener) {
    let isOver = false;
    const tell = (permission: PositionPermission) => {
      if (!isOver) listener(permission);
    };
    const check = () =>
      void getForegroundPermissionsAsync().then(
        (answer) => tell(toPermission(answer)),
        () => tell("unasked"),
      );
    check();
    const stopAnswers = answers.add(listener);
    // People can change the permission in the system's settings meanwhile.
    const stopResumes = appState.subscribe((state) => state === "active" && check());
    return () => {
      isOver = true;
      stopAnswers();
      stopResumes();
    };
  },
};
