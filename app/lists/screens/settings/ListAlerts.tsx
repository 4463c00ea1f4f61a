/*
 * Shows and changes how the device alerts when lists are due or displayed. Each row reads its
 * value from the store by setting name, opens a drawer through the promise portal, and saves under
 * the same name when the drawer gives back data. The two switches save in the same way but without
 * a drawer. Everybody can read the values, while the rows and switches react to a press for device
 * admins only.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { AdminNotice } from "../../../auth/components/AdminNotice";
import { ListItem, usePromisePortal } from "../../../components";
import { Page } from "../../../components/Page";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { SwitchRow } from "../../../components/settingsRows";
import { getState } from "../../../core/store/bridge";
import { getFullName } from "../../../core/text/names";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectAuthedPerson, selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import {
  type DeviceListsSettings,
  updateListsSettings,
  updateListsSettingsSaga,
} from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { getNotificationSounds, getSoundRepeatConfigText, SoundRepeatConfig } from "../../notificationSounds";
import { LISTS_PATH } from "../../settingsPaths";
import { NotificationSoundDrawer } from "./NotificationSoundDrawer";
import { SpokenTextDrawer } from "./SpokenTextDrawer";

/** Minutes before a deadline at which the device can alert. */
const WINDOWS = [5, 10, 15, 20, 30, 45, 60, 90, 120];
/**
 * These must all be numbers, as ChoiceRow takes them for its values. A numeric TypeScript enum
 * would add its names as strings here.
 */
const REPEATS = Object.values(SoundRepeatConfig);

const minutes = (amount: number) => t("%{amount} minutes", { amount });

type Changes = Partial<DeviceListsSettings> & Parameters<typeof updateListsSettingsSaga>[0];

/**
 * Gives the function through which the screen saves. It sends the same changes twice: the first
 * action updates the store, from which the rows read, and the second is the one that counts as a
 * save. Just the settings that changed are passed, such as { tasksDueAlertWindow: 120 }.
 */
const useSaveAlerts = () => {
  const dispatch = useDispatch();
  return (changes: Changes) => {
    dispatch(updateListsSettings(changes));
    dispatch(updateListsSettingsSaga(changes));
  };
};

const ListAlerts = () => {
  const save = useSaveAlerts();
  const isDisabled = !useSelector(selectIsDeviceAdmin);
  const { tasksDueAlert, tasksDisplayAlert } = useSelector(selectDeviceListsSettings);
  return (
    <Page title={t("Sounds & Alerts")} parent={LISTS_PATH}>
      <AdminNotice />
      <SwitchRow
        name="tasksDueAlert"
        title={t("Alert when lists are due")}
        value={tasksDueAlert}
        isDisabled={isDisabled}
        onSwitchChange={(name, value) => save({ [name]: value })}
        toggleOnContent={
          <View style={styles.rows}>
            <ChoiceRow
              name="tasksDueAlertWindow"
              title={t("Time before due")}
              values={WINDOWS}
              getLabel={minutes}
            />
            <SoundRow name="tasksDueSoundIndex" />
            <ChoiceRow
              name="tasksDueRepeatConfig"
              title={t("Repeat")}
              values={REPEATS}
              getLabel={getSoundRepeatConfigText}
            />
            <SpokenTextRow kind="tasksDue" />
          </View>
        }
      />
      <SwitchRow
        name="tasksDisplayAlert"
        title={t("Alert when lists are displayed")}
        value={tasksDisplayAlert}
        isDisabled={isDisabled}
        onSwitchChange={(name, value) => save({ [name]: value })}
        toggleOnContent={
          <View style={styles.rows}>
            <SoundRow name="tasksDisplaySoundIndex" />
            <SpokenTextRow kind="tasksDisplay" />
          </View>
        }
      />
    </Page>
  );
};

interface RowProps {
  readonly title: string;
  readonly description?: string;
  readonly change: () => Promise<void>;
}

/**
 * Without admin rights the row gets no onPress, so its title and value can still be read but it
 * isn't a button. The promise of change is not awaited, since the press needs nothing from it.
 */
const SettingRow = ({ title, description, change }: RowProps) => {
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  return (
    <ListItem
      title={title}
      description={description}
      onPress={isDeviceAdmin ? () => void change() : undefined}
    />
  );
};

interface ChoiceProps {
  readonly name: "tasksDueAlertWindow" | "tasksDueRepeatConfig";
  readonly title: string;
  readonly values: readonly number[];
  readonly getLabel: (value: number) => string;
}

const ChoiceRow = ({ name, title, values, getLabel }: ChoiceProps) => {
  const save = useSaveAlerts();
  const { showPortalAsync } = usePromisePortal();
  const selected = useSelector(selectDeviceListsSettings)[name];
  const choose = async () => {
    const options = values.map((value) => ({ value, label: getLabel(value) }));
    const { data } = await showPortalAsync(SingleSelectDrawer<number>, { title, selected, options });
    // data is an object around the value, so a choice of 0 would be saved as well. It is absent
    // when the drawer closes without a choice, and then the setting stays as it was.
    if (data) save({ [name]: data.value });
  };
  return <SettingRow title={title} description={getLabel(selected)} change={choose} />;
};

const SoundRow = ({ name }: { readonly name: "tasksDueSoundIndex" | "tasksDisplaySoundIndex" }) => {
  const save = useSaveAlerts();
  const { showPortalAsync } = usePromisePortal();
  // An index into getNotificationSounds(). One beyond its end shows no description instead of
  // throwing, because of the optional access below.
  const currentValue = useSelector(selectDeviceListsSettings)[name];
  const choose = async () => {
    const { data } = await showPortalAsync(NotificationSoundDrawer, { currentValue });
    if (data) save({ [name]: data.value });
  };
  return (
    <SettingRow
      title={t("Sound")}
      description={getNotificationSounds()[currentValue]?.label}
      change={choose}
    />
  );
};

/**
 * Builds the names of its settings from kind: with tasksDue it reads and saves tasksDueSpokenText,
 * tasksDueTextChangedDate and tasksDueTextChangedBy, and also saves tasksDueSpokenTextEnabled. A
 * further kind would need all four settings.
 */
const SpokenTextRow = ({ kind }: { readonly kind: "tasksDue" | "tasksDisplay" }) => {
  const save = useSaveAlerts();
  const { showPortalAsync } = usePromisePortal();
  const settings = useSelector(selectDeviceListsSettings);
  const currentValue = settings[`${kind}SpokenText`];
  const edit = async () => {
    const { data } = await showPortalAsync(SpokenTextDrawer, {
      currentValue,
      lastModifiedDate: settings[`${kind}TextChangedDate`],
      lastModifiedPerson: settings[`${kind}TextChangedBy`],
    });
    // An emptied text still arrives inside an object, so clearing the text gets past this check
    // and is saved.
    if (!data) return;
    // The name is awaited before save is called, so the four settings go out in a single change.
    // The text is stored as typed: two spaces stay two spaces, but they set the enabled flag to
    // false and the row shows None.
    save({
      [`${kind}SpokenText`]: data.text,
      // The admin who saves it may be another one than the one who wrote it.
      [`${kind}TextChangedBy`]: getFullName(await getState(selectAuthedPerson)),
      [`${kind}TextChangedDate`]: nowInSeconds(),
      [`${kind}SpokenTextEnabled`]: data.text.trim() !== "",
    });
  };
  return (
    <SettingRow
      title={t("Spoken text")}
      description={currentValue?.trim() ? currentValue : t("None")}
      change={edit}
    />
  );
};

// Rows that belong to a switch are indented below it.
const styles = StyleSheet.create({ rows: { paddingLeft: 16 } });

export default ListAlerts;
