/*
 * Offers label sizes as radio buttons, with a last row in which width and height can be typed. The
 * chosen row and the typed text are local state, and each change to either one also reports a size
 * through `onChange`. A typed size passes through `readSize` first, which gives null until both
 * sides make a valid size.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { TextInput } from "../../components";
import { RadioButtons } from "../../components/RadioButtons";
import { toLength } from "../../core/numbers/numberText";
import { t } from "../../core/translator";
import { checkIsValidLabelSize, getLabelSize } from "../../peripherals/printers/labelSize";
import { selectVirtualLabelSizes } from "../../peripherals/state/printerLabelSizes";
import { getSizeRows } from "../labelSizeChoice";

/**
 * The value of the custom row. `choose` recognizes the row by it, so no other row may have the
 * value -1.
 */
const CUSTOM = -1;

/** A size as it was typed. */
interface TypedSize {
  /**
   * Text and not a number, since an empty field must be told from zero: `Number("")` is 0.
   */
  readonly width: string;
  readonly height: string;
}

/** Reads a typed size. Null if no printer can have it. */
const readSize = ({ width, height }: TypedSize): string | null =>
  height !== "" && checkIsValidLabelSize(`${width}x${height}`)
    ? getLabelSize(Number(width), Number(height))
    : null;

interface CustomProps {
  readonly size: TypedSize;
  readonly onChange: (size: TypedSize) => void;
}

const CustomLabelSizeInput = ({ size, onChange }: CustomProps) => {
  // A function that is called, not a component. A component defined in here would be a new type on
  // each render, and its input would be mounted anew and lose the focus while someone types. Text
  // that `toLength` turns down with null or undefined leaves the side as it was.
  const field = (label: string, side: keyof TypedSize) => (
    <View style={styles.field}>
      <TextInput
        label={label}
        inputMode="decimal"
        value={size[side]}
        onChangeText={(text) => onChange({ ...size, [side]: toLength(text) ?? size[side] })}
      />
    </View>
  );
  return (
    <View style={styles.custom}>
      {field(t("Width"), "width")}
      {field(t("Height"), "height")}
    </View>
  );
};

interface Props {
  readonly selectedLabelSize?: string | null;
  /** Gives null while a custom size is not complete. */
  readonly onChange: (size: string | null) => void;
}

/** The sizes that the labels of the location have, or any other in inches. */
export const PrinterLabelSizeSelector = ({ selectedLabelSize, onChange }: Props) => {
  // The prop gives only the first value. After that, `choose` sets it.
  const [choice, setChoice] = useState<string | number | null | undefined>(selectedLabelSize);
  const [customSize, setCustomSize] = useState<TypedSize>({ width: "", height: "" });
  const sizes = getSizeRows(useSelector(selectVirtualLabelSizes), selectedLabelSize);
  const choose = (next: string | number) => {
    setChoice(next);
    // Coming back to the custom row reports what was typed there before. With a width of "4" and
    // no height that is null.
    onChange(next === CUSTOM ? readSize(customSize) : String(next));
  };
  const changeCustomSize = (size: TypedSize) => {
    setCustomSize(size);
    // Reads `size` and not `customSize`, which still holds the previous text until the next
    // render.
    onChange(readSize(size));
  };
  return (
    <RadioButtons
      accessibilityLabel={t("Label Size")}
      value={choice}
      onValueChange={choose}
      data={[
        ...sizes,
        {
          value: CUSTOM,
          label: t("Custom size"),
          component: <CustomLabelSizeInput size={customSize} onChange={changeCustomSize} />,
        },
      ]}
    />
  );
};

const styles = StyleSheet.create({
  custom: { flexDirection: "row", gap: 16 },
  field: { flex: 1, maxWidth: 160 },
});
