import {
  Accuracy,
  getForegroundPermissionsAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from "expo-location";
import { AppState } from "react-native";
import { createListeners } from "../listeners";
import { askInTurn } from "../permissions/askInTurn";
import type { Position, PositionPermission } from "./types";

export type * from "./types";

/** Metres. Geofences are much larger, and each report costs battery. */
const MOVE_THAT_MATTERS = 50;

const answers = createListeners<PositionPermission>();

const toPermission = ({ granted, status }: LocationPermissionResponse): PositionPermission =>
  granted ? "granted" : status === "undetermined" ? "unasked" : "denied";

export const position: Position = {
  watch(listener) {
    let isOver = false;
    let stop = (): void => {};
    const start = async () => {
      const answer = await askInTurn(requestForegroundPermissionsAsync, getForegroundPermissionsAsync);
      answers.tell(toPermission(answer));
      if (!answer.granted || isOver) return;
      const watching = await watchPositionAsync(
        { accuracy: Accuracy.Balanced, distanceInterval: MOVE_THAT_MATTERS },
        ({ coords: { latitude, longitude, accuracy } }) => listener({ latitude, longitude, accuracy }),
      );
      stop = () => watching.remove();
      if (isOver) stop();
    };
    // Without a position the screens that need one say so.
    start().catch(() => {});
    return () => {
      isOver = true;
      stop();
    };
  },
  subscribePermission(listener) {
    const check = () =>
      void getForegroundPermissionsAsync().then(
        (answer) => listener(toPermission(answer)),
        () => listener("unasked"),
      );
    check();
    const stop = answers.add(listener);
    // People can change the permission in the system's settings meanwhile.
    const resumes = AppState.addEventListener("change", (state) => state === "active" && check());
    return () => {
      stop();
      resumes.remove();
    };
  },
};
