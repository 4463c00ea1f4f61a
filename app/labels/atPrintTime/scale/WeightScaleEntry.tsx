/*
 * Switches between two ways of entering a weight. With a connected scale it shows the reading, a
 * hint about what the scale waits for, and keys for the tare; otherwise it shows a number pad. It
 * never writes a reading into the input itself, as TakeWeight does that. The tare keys only call
 * the scale provider, whose new mode or tare then comes back here through the context.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { KeyRow } from "../../../components/KeyPad";
import { useNextKey } from "../../../components/useSingleTap";
import { t } from "../../../core/translator";
import { ScaleHint } from "../../../scale/components/ScaleHint";
import { AtPrintKeyButton } from "../keyboard/AtPrintKeyButton";
import { AtPrintNumPad } from "../keyboard/AtPrintNumPad";
import type { SetText } from "../keyboard/SetText";
import { selectConfig } from "../state/atPrintTime";
import { ScaleReadingDisplay } from "./ScaleReadingDisplay";
import { useWeighed } from "./useWeighed";
import { getScaleHint, getTareHint } from "./weighing";
import { useWeightScale, WeightScaleMode } from "./WeightScaleProvider";

interface Props {
  /**
   * Used by the return key here, and by the number pad when there is no scale.
   */
  readonly activateNextField: () => void;
  /**
   * Only the number pad needs it. With a scale connected nothing is typed here.
   */
  readonly setValue: SetText;
}

/** Shows what lies on the scale. Where there is none, the weight is typed. */
export const WeightScaleEntry = (keys: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const scale = useWeightScale();
  const weighed = useWeighed();
  const { autoPrint } = useSelector(selectConfig);
  const { pressNext } = useNextKey(keys.activateNextField);
  // All hooks have to stay above this return, because the scale can come and go between two
  // renders. The hint about a missing scale appears only if there was one before, so devices
  // without a scale just get the number pad.
  if (!scale.connected)
    return (
      <>
        {scale.isMissing && <ScaleHint style={styles.missing} />}
        <AtPrintNumPad {...keys} />
      </>
    );
  // In this mode the net weight is that of the container itself, so no price is shown for it.
  const isWeighingContainer = scale.mode === WeightScaleMode.ManualTare;
  // No hint means that nothing is left to wait for. While a container is weighed, that is what
  // enables the key that records it; otherwise the text says that the weight is stable.
  const hint = isWeighingContainer ? getTareHint(scale) : getScaleHint(scale);
  return (
    <View style={styles.entry}>
      <View style={styles.reading}>
        {weighed ? (
          <ScaleReadingDisplay {...weighed} priceItem={isWeighingContainer ? undefined : weighed.priceItem} />
        ) : (
          <Text variant="a2" style={styles.nothing}>
            ---
          </Text>
        )}
        {/* Labels that print by themselves say this on the button below. */}
        {!autoPrint && (
          <Text role="status" style={styles.hint}>
            {hint ?? t("Weight is stable")}
          </Text>
        )}
      </View>
      <View style={styles.keys}>
        <KeyRow>
          {isWeighingContainer ? (
            <AtPrintKeyButton
              key="record"
              accessibilityLabel={t("Record tare")}
              text={t("Record tare")}
              type="primary"
              disabled={hint !== undefined}
              onPress={scale.tareScale}
            />
          ) : (
            <AtPrintKeyButton
              accessibilityLabel={t("Tare")}
              text={t("Tare")}
              type="action"
              onPress={scale.beginManualTare}
            />
          )}
          <AtPrintKeyButton
            accessibilityLabel={t("No tare")}
            text={t("No tare")}
            type="action"
            disabled={!isWeighingContainer && scale.scaleTare.value === 0}
            onPress={scale.clearTare}
          />
          <AtPrintKeyButton
            accessibilityLabel="return"
            icon="keyboard-return"
            type="return"
            onPress={pressNext}
          />
        </KeyRow>
      </View>
    </View>
  );
};

/**
 * A function of the theme, since the colours change with it.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    entry: { flex: 1, borderTopWidth: 1, borderTopColor: colors.divider },
    reading: { flex: 1, justifyContent: "center" },
    nothing: { textAlign: "center" },
    hint: { paddingBottom: 8, textAlign: "center", color: colors.textMuted },
    missing: { color: colors.textMuted },
    keys: { height: 57, paddingTop: 1, backgroundColor: colors.divider },
  });
