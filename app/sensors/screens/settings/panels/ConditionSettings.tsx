/*
 * Renders the settings that decide when a rule raises an alert and how urgent it is.
 * `renderChoice` draws those with a fixed set of options: a section with the current label, which
 * opens `RadioSettings` in a portal. The chosen value goes through the choice's `change` function,
 * and `changeRule` receives the result together with the rule and the name of the setting. Limits
 * are typed instead of chosen, so `NumericSettings` takes care of them.
 */
import { usePromisePortal } from "../../../../components";
import type { RadioOption, RadioValue } from "../../../../components/RadioButtons/RadioButton";
import { t } from "../../../../core/translator";
import { formatDuration } from "../../../formatDuration";
import { getAlertReadingTypeText } from "../../../readingTexts";
import { getWatchedType } from "../../../simulation";
import { RadioSettings } from "../drawers/RadioSettings";
import {
  ALERT_TIME_WINDOW_DURATION,
  getAlertTypeOptions,
  getConditionTypeOptions,
  getDurationOptions,
  getPriorityOptions,
  getRangeOptions,
  getScenarioTimeWindowOptions,
} from "../options/choices";
import { type Change, setBehavior, setConditionType, setField, setReadingType } from "../rules/changes";
import type { Rule, Sensor } from "../rules/rules";
import type { Setting } from "../useEdits";
import { useSensorSettingsContext } from "../useSensorSettings";
import { NumericSettings } from "./NumericSettings";
import { SettingSection } from "./SettingSection";

interface Props {
  readonly sensor: Sensor;
  readonly rule: Rule;
  readonly isLocked: boolean;
}

/**
 * One type parameter ties the options, the current value and `change` together, so a choice
 * between numbers cannot be given a change that expects text.
 */
interface Choice<Value extends RadioValue> {
  readonly label: string;
  /**
   * Names the change for `changeRule` and is the name that `isSaving` is asked about, so the
   * progress appears on the section that was changed.
   */
  readonly setting: Setting;
  readonly options: readonly RadioOption<Value>[];
  readonly value: Value | null | undefined;
  /**
   * Only describes the change for a chosen value; `changeRule` is what receives it.
   */
  readonly change: (value: Value) => Change<Rule>;
  /** Shown when the rule has none of the options. */
  readonly text?: string;
  /**
   * Locks this one setting, whereas `isLocked` locks them all.
   */
  readonly isFixed?: boolean;
}

/** The settings for when a rule raises an alert, and how urgent that is. */
export const ConditionSettings = ({ sensor, rule, isLocked }: Props) => {
  const { showPortal } = usePromisePortal();
  const { changeRule, isSaving, temperatureScale } = useSensorSettingsContext();
  // Names the parts of the rule that may not be changed; a missing list fixes nothing.
  // "CONDITION_DURATION" covers three sections at once: the duration, the configuration and the
  // time window.
  const fixed = rule.immutable ?? [];

  // Called as a plain function. As a component declared in here it would be a new type on each
  // render, and React would mount its sections anew every time.
  const renderChoice = <Value extends RadioValue>(choice: Choice<Value>) => {
    const { label, setting, options, value, change, text = "", isFixed = false } = choice;
    return (
      <SettingSection
        label={label}
        value={options.find((option) => option.value === value)?.label ?? text}
        isSaving={isSaving(rule.id, setting)}
        isDisabled={isLocked || isFixed}
        onPress={() =>
          showPortal(RadioSettings<Value>, {
            title: label,
            options,
            value,
            onChoose: (chosen) => changeRule(rule, setting, change(chosen)),
          })
        }
      />
    );
  };
  // Readings without a type are dropped, since `flatMap` flattens the empty array away.
  const measured = (sensor.readings ?? []).flatMap(({ type }) => type ?? []);
  return (
    <>
      {renderChoice({
        label: t("Alert Type"),
        setting: "readingType",
        options: getAlertTypeOptions(measured, sensor.simulation),
        value: getWatchedType(rule.readingType, sensor.simulation),
        // The current value is what `getWatchedType` makes of the rule and the simulation, not the
        // stored reading type. The cast is needed because the options' values have a wider type
        // than the rule's field.
        change: (type) => setReadingType(type as Rule["readingType"], temperatureScale),
        text: getAlertReadingTypeText(rule.readingType, sensor.simulation),
        isFixed: fixed.includes("CONDITION_READING_TYPE"),
      })}
      {renderChoice({
        label: t("Range"),
        setting: "behavior",
        options: getRangeOptions(),
        value: rule.behavior,
        // A behavior that is not among the options is shown as "Between", and no option is then
        // selected in the drawer.
        change: (behavior) => setBehavior(behavior as Rule["behavior"]),
        text: t("Between"),
        isFixed: fixed.includes("CONDITION_BEHAVIOR"),
      })}
      <NumericSettings rule={rule} isDisabled={isLocked || fixed.includes("CONDITION_READING")} />
      {renderChoice({
        label: t("Duration"),
        setting: "duration",
        options: getDurationOptions(rule.duration),
        value: rule.duration,
        change: (duration) => setField("duration", duration),
        isFixed: fixed.includes("CONDITION_DURATION"),
      })}
      {renderChoice({
        label: t("Configuration"),
        setting: "conditionType",
        options: getConditionTypeOptions(),
        value: rule.conditionType ?? "CONTINUOUS",
        // A rule without a condition type is treated as "CONTINUOUS". The section for the time
        // window below appears only once the type is "CUMULATIVE".
        change: (type) =>
          setConditionType(type as Rule["conditionType"], ALERT_TIME_WINDOW_DURATION.ONE_WEEK),
        isFixed: fixed.includes("CONDITION_DURATION"),
      })}
      {rule.conditionType === "CUMULATIVE" &&
        renderChoice({
          label: t("Time Window"),
          setting: "window",
          options: getScenarioTimeWindowOptions(),
          value: rule.window,
          // A window that differs from all the options is still shown, as a formatted duration.
          change: (window) => setField("window", window),
          text: formatDuration({ duration: rule.window }),
          isFixed: fixed.includes("CONDITION_DURATION"),
        })}
      {renderChoice({
        label: t("Priority"),
        setting: "alertType",
        options: getPriorityOptions(),
        value: rule.alertType,
        // Has a lock of its own, so the priority can stay open to change while the condition is
        // fixed.
        change: (priority) => setField("alertType", priority as Rule["alertType"]),
        isFixed: fixed.includes("SCENARIO_ALERT_TYPE"),
      })}
    </>
  );
};
