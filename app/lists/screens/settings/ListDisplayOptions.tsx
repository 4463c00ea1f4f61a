/*
 * Lets device admins choose whether lists appear before their time, until a chosen moment, and
 * whether processes are displayed within lists. The switch and the time wheel for early lists both
 * go through showEarly, which keeps the two values together. Each change goes first to the store,
 * from which the screen draws, and then to the matching saga action. Times are in seconds, as they
 * are compared with nowInSeconds.
 */
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { AdminNotice } from "../../../auth/components/AdminNotice";
import { Page } from "../../../components/Page";
import { SwitchRow } from "../../../components/settingsRows";
import { buildTimeRange } from "../../../components/time/timeOptions";
import { ValuePicker } from "../../../components/time/ValuePicker";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import {
  updateListsEarly,
  updateListsEarlySaga,
  updateListsSetting,
  updateListsSettingSaga,
} from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { LISTS_PATH } from "../../settingsPaths";

const ListDisplayOptions = () => {
  const dispatch = useDispatch();
  const isDisabled = !useSelector(selectIsDeviceAdmin);
  const { displayBeforeTimestamp, shouldShowTasksListsEarly, shouldShowWorkflowsWithinList } =
    useSelector(selectDeviceListsSettings);
  // Sends both values each time, so that the switch and its time can't be stored apart.
  const showEarly = (isOn: boolean, timestamp: number | null) => {
    const early = { shouldShowTasksListsEarly: isOn, displayBeforeTimestamp: timestamp };
    dispatch(updateListsEarly(early));
    dispatch(updateListsEarlySaga(early));
  };
  const switchEarly = (isOn: boolean) => {
    // Switching on takes the next time on the wheel when the stored one has passed, or the setting would end at once.
    // The first time on the wheel may have passed, too.
    const isAhead = (time: number | null) => (time ?? 0) > nowInSeconds();
    // The time must be strictly later than now: at 9:30 sharp the 9:30 on the wheel doesn't count
    // and 9:45 is taken. A stored null counts as passed. When no time on the wheel is ahead, the
    // result is null.
    const next = () => buildTimeRange().values.find(isAhead) ?? null;
    // Switching off keeps the stored time, so that switching on again brings it back while it is
    // still ahead: 10:00 stays 10:00. With 9:15 stored at 9:30, switching on saves 9:45 instead.
    showEarly(isOn, isOn && !isAhead(displayBeforeTimestamp) ? next() : displayBeforeTimestamp);
  };
  return (
    <Page title={t("Display Options")} parent={LISTS_PATH}>
      <AdminNotice />
      <SwitchRow
        name="shouldShowTasksListsEarly"
        title={t("Show Tasks Lists Early")}
        details={t(
          "Employees at this location will see all lists that are scheduled to display between now and the selected time.",
        )}
        accessibilityLabel={t("Display task early switch")}
        value={shouldShowTasksListsEarly}
        isDisabled={isDisabled}
        onSwitchChange={(_name, isOn) => switchEarly(isOn)}
        toggleOnContent={
          <EarlyTimePicker
            timestamp={displayBeforeTimestamp}
            isDisabled={isDisabled}
            onChange={(timestamp) => showEarly(true, timestamp)}
          />
        }
      />
      <SwitchRow
        name="shouldShowWorkflowsWithinList"
        title={t("Display within Lists")}
        details={t("Enable this to have active processes displayed within Lists.")}
        accessibilityLabel={t("Display process within list switch")}
        value={shouldShowWorkflowsWithinList}
        isDisabled={isDisabled}
        onSwitchChange={(name, value) => {
          dispatch(updateListsSetting(name, value));
          dispatch(updateListsSettingSaga(name, value));
        }}
      />
    </Page>
  );
};

interface PickerProps {
  readonly timestamp: number | null;
  readonly isDisabled: boolean;
  readonly onChange: (timestamp: number) => void;
}

/** The times on the wheel are made once, so that they don't change while somebody turns it. */
const EarlyTimePicker = ({ timestamp, isDisabled, onChange }: PickerProps) => {
  // The function form runs for the first render alone. A later timestamp changes the value passed
  // to the picker but doesn't rebuild the wheel.
  const [{ values, labels }] = useState(() => buildTimeRange(timestamp));
  // A null from the picker is dropped here, because onChange takes a number.
  return (
    <ValuePicker
      values={values}
      labels={labels}
      value={timestamp}
      isDisabled={isDisabled}
      onValueChange={(value) => value !== null && onChange(value)}
      accessibilityLabel={t("Show lists until")}
    />
  );
};

export default ListDisplayOptions;
