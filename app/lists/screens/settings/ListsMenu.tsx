/*
 * Draws the entry page of the list settings: rows that lead to the pages for schedules, alerts and
 * display, and one switch that is changed in place. The admin state decides only whether the
 * schedules row is there. The alert and display pages are open to everybody and disable their own
 * controls.
 */
import { useDispatch, useSelector } from "react-redux";
import { Divider } from "../../../components";
import { Page } from "../../../components/Page";
import { NavigationRow, SwitchRow } from "../../../components/settingsRows";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { SETTINGS_ROOT } from "../../../router/paths";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { updateListsSettingSaga, updateSetting } from "../../../state/settings/deviceSettings";
import { selectIsParallelTranslationsEnabled } from "../../../state/settings/selectors";
import { LISTS_ALERTS_PATH, LISTS_DISPLAY_OPTIONS_PATH, LISTS_TEMPLATES_PATH } from "../../settingsPaths";

const ListsMenu = () => {
  const dispatch = useDispatch();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  // The divider belongs to the schedules row and goes with it, so the menu doesn't start with a
  // line for everybody else. The switch gets no isDisabled, so it doesn't depend on admin rights.
  return (
    <Page title={t("Lists")} parent={SETTINGS_ROOT}>
      {isDeviceAdmin && (
        <>
          <NavigationRow
            icon="calendar-clock"
            title={t("List Schedules")}
            details={t("When lists appear by themselves")}
            route={LISTS_TEMPLATES_PATH}
            log={() => logLists("NAVIGATED_TO_LIST_SCHEDULES", {})}
          />
          <Divider />
        </>
      )}
      <NavigationRow
        icon="bell-ring-outline"
        title={t("Sounds & Alerts")}
        details={t("How this device tells of lists that are new or due")}
        route={LISTS_ALERTS_PATH}
      />
      <Divider />
      <NavigationRow
        icon="eye-outline"
        title={t("Display options")}
        details={t("Which lists are shown, and how early")}
        route={LISTS_DISPLAY_OPTIONS_PATH}
      />
      <Divider />
      <SwitchRow
        name="parallelTranslationsEnabled"
        title={t("Parallel Translations")}
        details={t("Show list content in two languages at the same time on this device.")}
        value={useSelector(selectIsParallelTranslationsEnabled)}
        onSwitchChange={(name, value) => {
          // The first action updates the setting in the store, and the second passes the same name
          // and value to the saga action for lists.
          dispatch(updateSetting(name, value));
          dispatch(updateListsSettingSaga(name, value));
        }}
      />
    </Page>
  );
};

export default ListsMenu;
