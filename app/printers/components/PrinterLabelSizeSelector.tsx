import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { TextInput } from "../../components";
import { RadioButtons } from "../../components/RadioButtons";
import { t } from "../../core/translator";
import { checkIsValidLabelSize, getLabelSize } from "../../peripherals/printers/labelSize";
import { selectVirtualLabelSizes } from "../../peripherals/state/printerLabelSizes";
import { getSizeRows } from "../labelSizeChoice";

const CUSTOM = -1;

const toNumberText = (text: string): string => text.replace(/,/g, ".").replace(/[^\d.]|(?<=\..*)\./g, "");

interface CustomProps {
  /** Gives null while it is no size that a printer can have. */
  readonly onChange: (size: string | null) => void;
}

const CustomLabelSizeInput = ({ onChange }: CustomProps) => {
  const [size, setSize] = useState({ width: "", height: "" });
  const change = (changes: Partial<typeof size>) => {
    const next = { ...size, ...changes };
    setSize(next);
    const text = `${next.width}x${next.height}`;
    const isValid = next.height !== "" && checkIsValidLabelSize(text);
    onChange(isValid ? getLabelSize(Number(next.width), Number(next.height)) : null);
  };
  return (
    <View style={styles.custom}>
      <View style={styles.field}>
        <TextInput
          label={t("Width")}
          inputMode="decimal"
          value={size.width}
          onChangeText={(width) => change({ width: toNumberText(width) })}
        />
      </View>
      <View style={styles.field}>
        <TextInput
          label={t("Height")}
          inputMode="decimal"
          value={size.height}
          onChangeText={(height) => change({ height: toNumberText(height) })}
        />
      </View>
    </View>
  );
};

interface Props extends CustomProps {
  readonly selectedLabelSize?: string | null;
}

/** The sizes that the labels of the location have, or any other in inches. */
export const PrinterLabelSizeSelector = ({ selectedLabelSize, onChange }: Props) => {
  const [choice, setChoice] = useState<string | number | null | undefined>(selectedLabelSize);
  const [customSize, setCustomSize] = useState<string | null>(null);
  const sizes = getSizeRows(useSelector(selectVirtualLabelSizes), selectedLabelSize);
  const choose = (next: string | number) => {
    setChoice(next);
    onChange(next === CUSTOM ? customSize : String(next));
  };
  const changeCustomSize = (size: string | null) => {
    setCustomSize(size);
    onChange(size);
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
          component: <CustomLabelSizeInput onChange={changeCustomSize} />,
        },
      ]}
    />
  );
};

const styles = StyleSheet.create({
  custom: { flexDirection: "row", gap: 16 },
  field: { flex: 1, maxWidth: 160 },
});
