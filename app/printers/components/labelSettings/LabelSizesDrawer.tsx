/*
 * Lets people pick a common label size or enter a width and a height, and completes with the
 * resulting size text. Chips and number fields write to the same pair of texts, from which
 * validity, the selected chip and the result are worked out at each render. Saving only marks the
 * input as saved and requests the closing; the value is handed over when the drawer has closed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { PopupProps } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Chip } from "../../../components/Chip";
import { Drawer } from "../../../components/Drawer";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { checkIsValidLabelSize, getLabelSize, parseLabelSize } from "../../../peripherals/printers/labelSize";
import { commonLabelSizes, getLabelSizeDisplay } from "../../labelSizeChoice";
import { CustomNumberInput } from "./CustomNumberInput";
import { getSelectedIcon } from "./getSelectedIcon";

/** Completes with the size. */
interface Props extends PopupProps<string> {
  readonly labelSize?: string | null;
}

/**
 * Whatever is missing becomes 1. Without a readable size the fields start at 1 and 1, and a
 * continuous size of width 4, which has no height, starts at 4 and 1.
 */
const toTexts = (labelSize?: string | null) => {
  const { width = 1, height = 1 } = parseLabelSize(labelSize) ?? {};
  return { width: String(width), height: String(height) };
};

/** Asks for the width and height of labels whose size isn't in the list. */
export const LabelSizesDrawer = ({ labelSize, open, requestClose, cancel, complete }: Props) => {
  const before = toTexts(labelSize);
  const [{ width, height }, setSize] = useState(before);
  // Compared as texts with what the drawer started from, so going back to the first values counts
  // as unchanged again.
  useUnsaved(width !== before.width || height !== before.height);
  useIsForAll();
  const [isSaved, setIsSaved] = useState(false);
  // A missing height is ruled out separately, because a size without one can stand for continuous
  // stock, and this drawer is for labels with both measures.
  const isValid = height !== "" && checkIsValidLabelSize(`${width}x${height}`);
  // Built from numbers, so "4.0" and "4" lead to the same size and select the same chip.
  const size = getLabelSize(Number(width), Number(height));
  return (
    <Drawer visible={open} onClose={() => (isSaved ? complete(size) : cancel())}>
      <Drawer.Header title={t("Label size")} closeIcon="arrow-left" onClose={requestClose} />
      <Drawer.Content>
        <View style={styles.chips}>
          {commonLabelSizes.map((common) => (
            <Chip
              key={common}
              icon={getSelectedIcon(common === size)}
              selected={common === size}
              onPress={() => setSize(toTexts(common))}
            >
              {getLabelSizeDisplay(common)}
            </Chip>
          ))}
        </View>
        <CustomNumberInput
          label={t("Width in inches")}
          value={width}
          onChange={(next) => setSize({ width: next, height })}
        />
        <CustomNumberInput
          label={t("Height in inches")}
          value={height}
          onChange={(next) => setSize({ width, height: next })}
        />
      </Drawer.Content>
      <BottomActionButton
        buttonText={t("Save")}
        disabled={!isValid}
        onPress={() => {
          // Has to be set before the drawer closes: onClose completes with the size if it is true
          // and cancels if it isn't.
          setIsSaved(true);
          requestClose();
        }}
      />
    </Drawer>
  );
};

const styles = StyleSheet.create({ chips: { flexDirection: "row", flexWrap: "wrap" } });
