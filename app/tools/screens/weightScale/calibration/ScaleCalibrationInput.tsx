/*
 * Compares the live weight with a number typed on the pad and hands that number to the caller to
 * save. The typed text is state of this step, while the unit belongs to the caller, who also
 * supplies the weight in it. Text and unit together make the standard weight, from which the
 * ruler, the offset and the permission to save follow on each render.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Orientation, useAppTheme, useDimensions } from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { KeyRow } from "../../../../components/KeyPad";
import { t } from "../../../../core/translator";
import { AtPrintKeyButton } from "../../../../labels/atPrintTime/keyboard/AtPrintKeyButton";
import { AtPrintNumPad } from "../../../../labels/atPrintTime/keyboard/AtPrintNumPad";
import { MASS_UNITS, mass, type MassQuantity, type MassUnit } from "../../../../scale/mass";
import { CalibrationRuler } from "./CalibrationRuler";
import { ScaleCalibrationReading } from "./ScaleCalibrationReading";

interface Props {
  /** Null while the scale sends no reading. */
  readonly weight: MassQuantity | null;
  readonly isStable: boolean;
  /**
   * The weight must already be in this unit, because its bare value is set against the entered
   * number.
   */
  readonly massUnit: MassUnit;
  readonly setMassUnit: (unit: MassUnit) => void;
  readonly disconnected: boolean;
  readonly isSaving: boolean;
  /**
   * Gets a number above zero, in the current mass unit.
   */
  readonly onSave: (standardWeight: number) => void;
}

/** Appends a 0 to the point, since a point alone is NaN. */
const readNumber = (text: string): number => Number(text.endsWith(".") ? `${text}0` : text);

const LONGEST_NUMBER = 8;

/** Here people enter the true mass of the standard weight on the scale. */
export const ScaleCalibrationInput = ({
  weight,
  isStable,
  massUnit,
  setMassUnit,
  disconnected,
  isSaving,
  onSave,
}: Props) => {
  const { colors } = useAppTheme();
  const isLandscape = useDimensions().orientation === Orientation.Landscape;
  // Leading zeros are cut as keys come in: "05" becomes "5", while "0.5" stays. If all is deleted,
  // the empty text counts as 0 and is shown as "0".
  const [text, setText] = useState("0");
  // The ruler is drawn in absolute sizes and needs the measured width, which is 0 until the first
  // layout.
  const [width, setWidth] = useState(0);
  // A new unit does not convert the entry: 500 g turn into 500 lb.
  const standard = mass(readNumber(text), massUnit);
  const scaleValue = weight?.value ?? 0;
  // The weight is counted from the zero taken before, so an empty scale is not ready. Neither is
  // one without a reading, which counts as 0.
  const ready = scaleValue > 0;
  const canSave = ready && isStable && standard.value > 0 && !disconnected;
  // Tested again here, since the pad can call this too, past the disabled button.
  const save = () => {
    if (canSave) onSave(standard.value);
  };
  // The offset is the entered weight less the reading, so it is positive if the scale says too
  // little: 500 against 497 gives 3.00.
  return (
    <View style={[styles.step, isLandscape && styles.sideBySide]}>
      <View style={styles.readings} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        <ScaleCalibrationReading
          value={scaleValue}
          display={weight?.format(2) ?? "---"}
          massUnit={massUnit}
          disconnected={disconnected}
        />
        {!disconnected && (
          <CalibrationRuler width={width} scaleValue={scaleValue} weightValue={standard.value} />
        )}
        <ScaleCalibrationReading
          value={standard.value}
          display={text || "0"}
          massUnit={massUnit}
          offset={standard.subtract(scaleValue, massUnit).format(2)}
          ready={ready}
          disconnected={disconnected}
        />
      </View>
      <View style={[styles.pad, { borderColor: colors.divider }, isLandscape ? styles.beside : styles.below]}>
        <View style={[styles.units, { backgroundColor: colors.divider }]}>
          <KeyRow>
            {MASS_UNITS.map((unit) => (
              <AtPrintKeyButton
                key={unit}
                accessibilityLabel={unit}
                text={unit}
                type={unit === massUnit ? "return" : "default"}
                isPressed={unit === massUnit}
                onPress={() => setMassUnit(unit)}
              />
            ))}
          </KeyRow>
        </View>
        <View style={styles.keys}>
          <AtPrintNumPad
            maxLength={LONGEST_NUMBER}
            activateNextField={save}
            setValue={(next) =>
              setText((current) =>
                (typeof next === "function" ? next(current) : next).replace(/^0+(?=\d)/, ""),
              )
            }
          />
        </View>
        <BottomActionButton
          buttonText={t("Save calibration")}
          loading={isSaving}
          disabled={!canSave}
          onPress={save}
        />
      </View>
    </View>
  );
};

/**
 * Holds no theme colours, which are added where the styles are used, so one sheet serves both
 * themes.
 */
const styles = StyleSheet.create({
  step: { flex: 1 },
  sideBySide: { flexDirection: "row" },
  readings: { flex: 1.2, overflow: "hidden" },
  pad: { flex: 1 },
  beside: { borderLeftWidth: 1 },
  below: { borderTopWidth: 1 },
  units: { height: 49, paddingBottom: 1 },
  keys: { flex: 1 },
});
