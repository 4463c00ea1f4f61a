/*
 * Shows a weight with its unit, either typed or taken from a scale. The scale's state comes from
 * useWeightScale, the input's configuration says whether to use it, and findWarning turns both the
 * state and the row's activity into a text below the field.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, layoutMetrics, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { useWeightScale, type WeightScale } from "../scale/WeightScaleProvider";
import type { AtPrintTimeInput } from "../state/inputs";
import { AtPrintTimeTextInput } from "./AtPrintTimeTextInput";
import { InputFieldChip } from "./InputFieldChip";

interface Props {
  readonly input: AtPrintTimeInput;
  readonly label: string;
  readonly names?: string;
  readonly isActive: boolean;
  readonly setActive: () => void;
  readonly setText: (text: string) => void;
}

/** The row of a weight, in the label's unit. With a scale, people can't type here. */
export const WeightInputType = ({ input, setText, ...row }: Props) => {
  const scale = useWeightScale();
  // An input without a scale configuration is typed by hand and has an empty unit.
  const { useScale = false, unit = "" } = input.weightScaleConfig ?? {};
  // Both the setting and a connection are needed. If the scale disconnects, the field can be
  // edited again and the warning goes.
  const isWeighed = useScale && scale.connected;
  const warning = isWeighed ? findWarning(scale, row.isActive) : undefined;
  return (
    <>
      <AtPrintTimeTextInput
        {...row}
        editable={!isWeighed}
        isNumber
        value={input.value as string}
        onChangeText={setText}
        right={<InputFieldChip label={unit} />}
      />
      {warning && <WeightInputWarning text={warning} onPress={row.setActive} />}
    </>
  );
};

function findWarning(
  { grossWeight, reading, hasCleared, scaleEnabledItems }: WeightScale,
  isActive: boolean,
): string | undefined {
  // Checked first, so it wins over the other warning. A stable reading with a gross weight of -0.2
  // gives it; an unstable one doesn't, as the weight may still change.
  if (grossWeight && grossWeight.value < 0 && reading?.isStable)
    return `${t("Invalid weight")} - ${t("Zero the scale")}`;
  // Asks for the product's removal while the scale hasn't cleared, the row is inactive and no more
  // than one item uses the scale. Pressing the warning activates the row, which ends this one.
  return hasCleared || isActive || scaleEnabledItems.length > 1 ? undefined : t("Remove product from scale");
}

const WeightInputWarning = ({ text, onPress }: { readonly text: string; readonly onPress: () => void }) => {
  const { colors } = useAppTheme();
  return (
    <Pressable role="button" onPress={onPress} style={styles.warning}>
      <Icon name="alert" color={colors.yellow700} />
      <InputFieldChip label={text} textVariant="body" />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  warning: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    paddingHorizontal: layoutMetrics.padding.med,
  },
});
