/*
 * Reads the patch number and the launcher's version once after mounting and shows them next to the
 * app's version. Until they arrive, or if reading fails, the rows simply do without them.
 */
import { useEffect, useState } from "react";
import { getCodePushPatchVersion } from "../../../core/application/appInfo";
import { onError } from "../../../core/logging";
import { t } from "../../../core/translator";
import { getTarvoLauncherVersionAsync } from "../../../device/kiosk/launcherVersion";
import { device } from "../../../platform/device";
import { InfoRow } from "./InfoRow";

/** Shows the versions of the app and of the launcher, which only the maker's own tablets have. */
export const VersionRows = () => {
  const [patch, setPatch] = useState<number>();
  const [launcher, setLauncher] = useState<string | null>(null);
  useEffect(() => {
    const note = (error: unknown) => onError("VERSIONS_NOT_READ", error);
    // The two reads are independent, and each has its own error handler, so a failure of one is
    // logged and doesn't keep the other from being shown.
    getCodePushPatchVersion().then(setPatch, note);
    getTarvoLauncherVersionAsync().then(setLauncher, note);
  }, []);
  const { version } = device.info;
  return (
    <>
      <InfoRow
        name={t("App version")}
        value={patch === undefined ? version : t("%{version}, patch %{patch}", { version, patch })}
      />
      {launcher !== null && <InfoRow name={t("Launcher version")} value={launcher} />}
    </>
  );
};
