import { useSelector } from "react-redux";
import { SettingsPage } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectShouldShowSchedulingTab } from "../../state/settings/selectors";
import { AdminNotice } from "../components/AdminNotice";
import { PreferenceSwitch } from "../components/PreferenceSwitch";

const Scheduling = () => {
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  return (
    <SettingsPage title={t("Scheduling")} parent={SETTINGS_ROOT}>
      {!isDeviceAdmin && <AdminNotice />}
      <PreferenceSwitch
        preference={["advanced", "schedulingOn"]}
        title={t("Display Scheduling Tab")}
        details={t("Enable/Disable the scheduling tab on your shared device.")}
        value={useSelector(selectShouldShowSchedulingTab)}
        isDisabled={!isDeviceAdmin}
      />
    </SettingsPage>
  );
};

export default Scheduling;
