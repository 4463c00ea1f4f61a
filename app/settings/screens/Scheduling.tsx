/*
 * Holds the switch that decides whether a shared device shows the scheduling tab. The value comes
 * from a selector and is passed in explicitly, so the switch shows the state in effect.
 */
import { useSelector } from "react-redux";
import { AdminNotice } from "../../auth/components/AdminNotice";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectShouldShowSchedulingTab } from "../../state/settings/selectors";
import { PreferenceSwitch } from "../components/PreferenceSwitch";

const Scheduling = () => {
  // Two conditions must hold to use the switch: the person is an admin, and the device is a shared
  // one. An admin on a personal device therefore still finds it disabled.
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  // Somebody's own device always has the schedule.
  const isOwnDevice = useSelector(selectIsPersonalOrEmployeeDevice);
  return (
    <Page title={t("Scheduling")} parent={SETTINGS_ROOT}>
      <AdminNotice isForRowsBelow />
      <PreferenceSwitch
        preference={["advanced", "schedulingOn"]}
        title={t("Display Scheduling Tab")}
        details={t("Enable/Disable the scheduling tab on your shared device.")}
        value={useSelector(selectShouldShowSchedulingTab)}
        isDisabled={!isDeviceAdmin || isOwnDevice}
      />
    </Page>
  );
};

export default Scheduling;
