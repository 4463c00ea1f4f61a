/*
 * Shows the choices for one numeric probe setting as radio buttons in a drawer and stores the one
 * that is picked. An entry of `pages` ties together the title, range, labels, selector and action
 * of a setting, and `OptionPage` takes all it draws from the entry named in its props. The
 * exported functions open one page each through `PromisePortal`.
 */
import { useDispatch, useSelector } from "react-redux";
import { Divider, type PopupProps, PromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { t } from "../../../core/translator";
import {
  PREFERENCES_KEY_PATH,
  PROBE_NOTIFICATION,
  PROBE_RECORDING,
  PROBE_STABILIZATION,
} from "../../probes/constants";
import {
  setNotificationDisplayTime,
  setRecordingMinChange,
  setStabilizationNumberOfSeconds,
  setStabilizationSensitivity,
} from "../../state/probeActions";
import { getPreferenceSelectorForKeypath } from "../../state/probeSelectors";

/**
 * `getValues` needs a STEP above 0 that fits a whole number of times between MIN and MAX. The
 * count is rounded, so another step could end short of MAX or beyond it. From 0 to 1 by 0.1 there
 * are 11 values.
 */
interface Steps {
  readonly MIN: number;
  readonly MAX: number;
  readonly STEP: number;
}

const getSeconds = (value: string): string => t("%{value} seconds", { value });

/**
 * `select` and `change` of an entry must belong to the same setting: the first decides which
 * button is marked, the second stores the choice.
 */
const pages = {
  summaryScreenDuration: {
    // A function, so that the text is translated when the page is drawn and not once when the
    // module loads.
    getTitle: () => t("Summary screen duration"),
    getNote: () => t("Only applies if temperature is NOT required to change between items."),
    steps: PROBE_NOTIFICATION.DISPLAY_TIME,
    decimals: 0,
    getLabel: getSeconds,
    select: getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.NOTIFICATION_DISPLAY_TIME),
    change: setNotificationDisplayTime,
  },
  timeStabilize: {
    getTitle: () => t("Time to stabilize"),
    getNote: undefined,
    steps: PROBE_STABILIZATION.NUMBER_OF_SECONDS,
    decimals: 0,
    getLabel: getSeconds,
    select: getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.NUMBER_OF_SECONDS),
    change: setStabilizationNumberOfSeconds,
  },
  temperatureAccuracy: {
    getTitle: () => t("Temperature accuracy"),
    getNote: undefined,
    steps: PROBE_STABILIZATION.SENSITIVITY,
    decimals: 1,
    // Gets the text made by `toFixed`, so with one decimal a value of 1 reads "< 1.0°".
    getLabel: (value: string) => t("< %{value}°", { value }),
    select: getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.SENSITIVITY),
    change: setStabilizationSensitivity,
  },
  temperatureChange: {
    // This entry sets its STEP itself. Steps of 1 suit 0 decimals, while smaller ones would give
    // several buttons the same label.
    getTitle: () => t("Temperature change"),
    getNote: undefined,
    steps: { ...PROBE_RECORDING.MIN_CHANGE, STEP: 1 },
    decimals: 0,
    getLabel: (value: string) => t("∆ %{value}°", { value }),
    select: getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.RECORDING_MIN_CHANGE),
    change: setRecordingMinChange,
  },
} as const;

/** All values from MIN to MAX, including both. Rounded, since sums of tenths are not exact. */
const getValues = ({ MIN, MAX, STEP }: Steps, decimals: number): readonly string[] =>
  Array.from({ length: Math.round((MAX - MIN) / STEP) + 1 }, (_, index) =>
    (MIN + index * STEP).toFixed(decimals),
  );

interface Props extends PopupProps {
  readonly name: keyof typeof pages;
}

/** The values of one setting. A choice leads back. */
const OptionPage = ({ name, open, requestClose, cancel }: Props) => {
  const { getTitle, getNote, steps, decimals, getLabel, select, change } = pages[name];
  const dispatch = useDispatch();
  // The buttons carry `Number(text)`, made from the rounded text, so a stored 0.7 finds its equal.
  // The bare product 7 * 0.1 is 0.7000000000000001 and would not match.
  const value = useSelector(select);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.BackButton title={getTitle()} onClose={requestClose} />
      <Divider />
      <SingleSelectRadioButtons
        accessibilityLabel={getTitle()}
        header={getNote?.()}
        data={getValues(steps, decimals).map((text) => ({ value: Number(text), label: getLabel(text) }))}
        value={value}
        onValueChange={(chosen) => {
          // A choice needs no confirmation. Nothing is handed back through the portal either: the
          // page below reads the new value from the store.
          requestClose();
          dispatch(change(chosen));
        }}
      />
    </Drawer>
  );
};

/**
 * `open(name)` only makes the function, and the portal is shown when that is called. Inside
 * `OptionPage` the prop of the same name hides this one.
 */
const open = (name: keyof typeof pages) => async (): Promise<void> => {
  await PromisePortal.showPortalAsync(OptionPage, { name });
};

export const toSummaryScreenDuration = open("summaryScreenDuration");
export const toTimeStabilize = open("timeStabilize");
export const toTemperatureAccuracy = open("temperatureAccuracy");
export const toTemperatureChange = open("temperatureChange");
