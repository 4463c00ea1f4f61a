import { useEffect, useEffectEvent, useRef } from "react";
import { useSelector } from "react-redux";
import { PromisePortal } from "../../components";
import { attempt } from "../../core/async/attempt";
import { logGeneral } from "../../core/logging";
import { byte } from "../../device/byteUnits";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { selectStorageInfo } from "../../state/system";

const LOW_STORAGE_THRESHOLD_GB = 1;
const selectIsSilenced = selectFeatureToggleEnabled("MOBILE_DISABLE_LOW_STORAGE_WARNING");

/** Warns once per run when the device has hardly any storage left. */
export const SystemManagementContainer = () => {
  const { available } = useSelector(selectStorageInfo);
  const isSilenced = useSelector(selectIsSilenced);
  const wasShown = useRef(false);
  const check = useEffectEvent(async () => {
    if (!available || wasShown.current || isSilenced) return;
    const availableStorageGb = byte(available).toGigabytes().value;
    if (availableStorageGb >= LOW_STORAGE_THRESHOLD_GB) return;
    wasShown.current = true;
    logGeneral("LOW_STORAGE_WARNING", { json: JSON.stringify({ availableStorageGb }) });
    const { LowStorageDialog } = await import("./LowStorageDialog");
    PromisePortal.showPortal(LowStorageDialog);
  });
  useEffect(() => void attempt("LOW_STORAGE_NOT_TOLD", () => check()), [available]);
  return null;
};
