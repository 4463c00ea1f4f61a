/*
 * Lets people type the limits of a rule in the temperature scale in use. `NumericSettings` shows
 * one field or two, depending on the rule's behavior, and each `Bound` keeps the typed text apart
 * from the stored limit. Typing fills `typed`, which then takes precedence over the stored value.
 * `finish` clears it again and passes a changed, valid number to `changeRule`; it is handed to
 * `useConfirmedField` as the way to save.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Loader, TextInput, useDynamicStyleSheet } from "../../../../components";
import { useConfirmedField } from "../../../../components/useConfirmedField";
import { t } from "../../../../core/translator";
import type { TemperatureScale } from "../../../constants";
import { getUnitForReadingType, getValueForReadingType } from "../../../units";
import { setReading } from "../rules/changes";
import type { Rule } from "../rules/rules";
import { hasTwoBounds, isOutOfBounds, isValidInput, readThreshold } from "../rules/thresholds";
import { useSensorSettingsContext } from "../useSensorSettings";

interface Props {
  readonly rule: Rule;
  readonly isDisabled: boolean;
}

/** The limits of a rule: one, or a lower and an upper one. */
export const NumericSettings = ({ rule, isDisabled }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const isHumidity = rule.readingType === "HUMIDITY";
  // A single limit is kept in the rule's first reading, just like the lower one of two, so only
  // the upper limit passes true.
  const bound = (label: string, isSecondReading: boolean) => (
    <Bound label={label} rule={rule} isDisabled={isDisabled} isSecondReading={isSecondReading} />
  );
  return (
    <View style={styles.fields}>
      {hasTwoBounds(rule.behavior) ? (
        <>
          {bound(isHumidity ? t("Lower humidity") : t("Lower temperature"), false)}
          {bound(isHumidity ? t("Upper humidity") : t("Upper temperature"), true)}
        </>
      ) : (
        bound(isHumidity ? t("Humidity") : t("Temperature"), false)
      )}
    </View>
  );
};

interface BoundProps extends Props {
  readonly label: string;
  readonly isSecondReading: boolean;
}

/** The field for one limit. */
const Bound = ({ label, rule, isDisabled, isSecondReading }: BoundProps) => {
  const { changeRule, isSaving, ...context } = useSensorSettingsContext();
  // Null means that nothing is being typed. The scale is kept with the text: a 40 typed as °F is
  // still labelled and read as °F if the unit changes before it is saved.
  const [typed, setTyped] = useState<{ readonly text: string; readonly scale: TemperatureScale } | null>(
    null,
  );
  // The company may change its unit while somebody types.
  const temperatureScale = typed?.scale ?? context.temperatureScale;
  const stored = isSecondReading ? rule.secondReading : rule.reading;
  // A missing limit becomes an empty text and not the word "null".
  const shown = String(getValueForReadingType(stored, rule.readingType, temperatureScale) ?? "");
  const value = typed?.text ?? shown;
  // Compares texts, so whoever deletes a digit of 41 and types it again has changed nothing.
  const isChanged = value !== shown;
  // Only typed text is checked for its form. The order of the two limits is checked even without
  // typing, so stored limits in the wrong order show the error too.
  const findFault = () => {
    if (isChanged && !isValidInput(value)) return t("Whole numbers only");
    return isOutOfBounds({ isSecondReading, selectedScenario: rule, temperatureScale, value })
      ? t("The lower bound has to be below the upper one.")
      : null;
  };
  const fault = findFault();

  const finish = () => {
    // A wrong text stays in the field to be corrected. A fault in the stored limits alone does not
    // stop here, but nothing is saved then either.
    if (fault && isChanged) return;
    setTyped(null);
    // `value` belongs to this render, so it still holds the typed text after the state has been
    // cleared. A text that gives no number is not saved, and the field returns to the stored
    // limit.
    const reading = readThreshold(value, rule.readingType, temperatureScale);
    if (reading !== null && isChanged)
      changeRule(rule, isSecondReading ? "secondReading" : "reading", setReading(reading, isSecondReading));
  };
  // Without a change there is nothing to take back, so `drop` is left out.
  const confirmed = useConfirmedField({
    isChanged,
    isWrong: fault !== null,
    save: finish,
    drop: isChanged ? () => setTyped(null) : undefined,
  });
  return (
    <TextInput
      {...confirmed}
      label={`${label} (${getUnitForReadingType(rule.readingType, temperatureScale)})`}
      value={value}
      error={fault}
      editable={!isDisabled}
      keyboardType="numbers-and-punctuation"
      // Whoever comes back to the window in the middle of a number types on.
      selectTextOnFocus={!isChanged}
      maxLength={4}
      onChangeText={(text) => setTyped({ text, scale: temperatureScale })}
      right={
        isSaving(rule.id, isSecondReading ? "secondReading" : "reading") && (
          <Loader delay={1000} size="small" containerStyle={LOADER} />
        )
      }
    />
  );
};

const LOADER = { flexGrow: 0, paddingHorizontal: 16 };

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fields: { gap: 16, padding: 16, borderBottomWidth: 1, borderColor: colors.divider },
  });
