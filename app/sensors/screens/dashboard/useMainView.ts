/*
 * Keeps the choice between cards and list in React state and in the key-value store. The stored
 * choice is read once after mounting, and each change is written back without waiting. A failure
 * of either is only reported, so the view can still be switched.
 */
import { useEffect, useState } from "react";
import { onError } from "../../../core/logging";
import { STORAGE_KEY } from "../../../core/storageKeys";
import { keyValue } from "../../../platform/keyValue";

export type MainView = "CARD" | "LIST";

/**
 * Anything other than "LIST", also nothing stored, gives "CARD".
 */
const read = async (): Promise<MainView> => {
  try {
    // The `await` keeps a rejected read inside this `try`; a bare returned promise would skip the
    // `catch`.
    return (await keyValue.get(STORAGE_KEY.SENSORS_DASHBOARD_VIEW)) === "LIST" ? "LIST" : "CARD";
  } catch (error) {
    onError("SENSORS_VIEW_NOT_READ", error);
    return "CARD";
  }
};

/** Whether this device shows the sensors as cards or as a list. Null until that is read. */
export const useMainView = (): readonly [MainView | null, (view: MainView) => void] => {
  const [view, setView] = useState<MainView | null>(null);
  // A view chosen while the read is still running wins over the stored one. `void` makes the
  // effect return undefined, since React would take a returned value for a cleanup function.
  useEffect(() => void read().then((stored) => setView((chosen) => chosen ?? stored)), []);
  const changeView = (next: MainView) => {
    setView(next);
    keyValue
      .set(STORAGE_KEY.SENSORS_DASHBOARD_VIEW, next)
      .catch((error: unknown) => onError("SENSORS_VIEW_NOT_STORED", error));
  };
  return [view, changeView];
};
