import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { appState } from "../../platform/appState";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { useCheckisTarvo } from "../kiosk/useCheckisTarvo";

const selectIsOn = selectFeatureToggleEnabled("MOBILE_TARVO_LAUNCHER_UPDATE");
const selectIsForced = selectFeatureToggleEnabled("FORCE_MOBILE_TARVO_LAUNCHER_UPDATE");

/** Counts how often the application came back from the background. */
const useResumes = (): number => {
  const [resumes, setResumes] = useState(0);
  useEffect(() => appState.subscribe((state) => state === "active" && setResumes((count) => count + 1)), []);
  return resumes;
};

/** Keeps the launcher of kiosk tablets up to date. Draws nothing. */
export const TarvoUpdateContainer = () => {
  const isOn = useSelector(selectIsOn);
  const isForced = useSelector(selectIsForced);
  const isKiosk = useCheckisTarvo();
  const resumes = useResumes();
  const { showPortalAsync } = usePromisePortal();
  const isAsking = useRef(false);

  // Effect events, so that only the dependencies below start them, and not the answer whether this is a kiosk.
  const check = useEffectEvent(async () => {
    if (!isOn || !isKiosk) return;
    const { checkPermissionForUpdate } = await import("../kiosk/launcherUpdate");
    await checkPermissionForUpdate(async () => {
      if (isAsking.current) return;
      isAsking.current = true;
      const { TarvoUpdateModal } = await import("./TarvoUpdateModal");
      await showPortalAsync(TarvoUpdateModal);
      isAsking.current = false;
    });
  });
  const update = useEffectEvent(async () => {
    if (!isOn || !isKiosk) return;
    const { startLauncherUpdate } = await import("../kiosk/launcherUpdate");
    await startLauncherUpdate(isForced);
  });
  useEffect(() => void check(), [isOn]);
  useEffect(() => void update(), [isOn, isForced, resumes]);
  return null;
};
