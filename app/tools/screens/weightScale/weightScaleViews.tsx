/*
 * Two layouts for the same scale reading: the gallery shows one unit with keys to change it, the
 * grid shows all units at once. Both pass the reading and the tare on to `WeightScaleDisplay`
 * unchanged, once for each unit shown. The tare belongs to the parent: the Tare key only calls
 * `takeTare`, and the new value comes back through the props.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../../../components";
import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { t } from "../../../core/translator";
import { AtPrintKeyButton } from "../../../labels/atPrintTime/keyboard/AtPrintKeyButton";
import type { MassUnit } from "../../../scale/mass";
import type { WeightReading } from "../../../scale/scaleFormats";
import { type Tare, WeightScaleDisplay } from "./WeightScaleDisplay";

interface Props {
  /**
   * Null is not handled here but handed on to the display.
   */
  readonly reading: WeightReading | null;
  readonly tare: Tare;
  readonly takeTare: () => void;
}

/**
 * The order of the keys from left to right.
 */
const GALLERY_UNITS: readonly MassUnit[] = ["lb", "kg", "oz", "g"];

/** Shows the weight in one unit, large enough to be read from across the room. */
export const WeightScaleGallery = ({ reading, tare, takeTare }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // Kept in this component only, so the gallery begins with pounds again whenever it is mounted
  // anew.
  const [massUnit, setMassUnit] = useState<MassUnit>("lb");
  return (
    <>
      <WeightScaleDisplay reading={reading} tare={tare} massUnit={massUnit} />
      <View style={styles.units}>
        <KeyRow>
          {GALLERY_UNITS.map((unit) => (
            <AtPrintKeyButton
              key={unit}
              accessibilityLabel={unit}
              text={unit}
              type={unit === massUnit ? "return" : "default"}
              isPressed={unit === massUnit}
              onPress={() => setMassUnit(unit)}
            />
          ))}
          <AtPrintKeyButton
            accessibilityLabel={t("Tare")}
            text={t("Tare")}
            span={1.5}
            type="action"
            onPress={takeTare}
          />
        </KeyRow>
      </View>
    </>
  );
};

/**
 * Each inner list is a row. The last has two units because the Tare key is added to it as the
 * third cell; a unit added there would make the row four cells wide.
 */
const GRID: readonly (readonly MassUnit[])[] = [
  ["kg", "g", "mg"],
  ["lb", "oz", "ct"],
  ["dr", "tol"],
];

/** Shows the weight in all units. */
export const WeightScaleGrid = ({ reading, tare, takeTare }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <KeyPad>
      {GRID.map((units, row) => (
        <KeyRow key={row}>
          {units.map((unit) => (
            <View key={unit} style={styles.cell}>
              <WeightScaleDisplay small reading={reading} tare={tare} massUnit={unit} />
            </View>
          ))}
          {row === GRID.length - 1 && (
            <AtPrintKeyButton
              accessibilityLabel={t("Tare")}
              text={t("Tare")}
              type="action"
              onPress={takeTare}
            />
          )}
        </KeyRow>
      ))}
    </KeyPad>
  );
};

/**
 * The unit row is 49 high with 1 of padding on top, where the divider colour shows as a line. That
 * leaves 48 for the keys.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    units: { height: 49, paddingTop: 1, backgroundColor: colors.divider },
    cell: { flex: 1, backgroundColor: colors.background },
  });
