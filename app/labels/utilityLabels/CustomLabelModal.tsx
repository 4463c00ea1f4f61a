import { useState } from "react";
import { Divider, type PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { Label } from "../printing/PrintRequest";
import { createCustomLabel, type CustomText, type FontSize, type TextAlign } from "./customLabel";
import { OptionPicker, PickerRow, QuantityPicker, TextPicker } from "./pickers";

interface Props extends PopupProps {
  /** As it is stored, with its template. */
  readonly label: Label;
  readonly printLabels: LabelPrinting["printLabels"];
}

const getSizes = (): readonly { readonly label: string; readonly value: FontSize }[] => [
  { value: "Extra Large", label: t("Extra Large") },
  { value: "Large", label: t("Large") },
  { value: "Medium", label: t("Medium") },
  { value: "Small", label: t("Small") },
  { value: "Extra Small", label: t("Extra Small") },
];
const getAligns = (): readonly { readonly label: string; readonly value: TextAlign }[] => [
  { value: "Left", label: t("Left") },
  { value: "Center", label: t("Center") },
  { value: "Right", label: t("Right") },
];

/** A label with one's own words. */
export const CustomLabelModal = ({ label, printLabels, open, requestClose, cancel }: Props) => {
  const [choices, setChoices] = useState<CustomText>({ text: "", fontSize: "Medium", textAlign: "Left" });
  const [count, setCount] = useState(1);
  const { text, fontSize, textAlign } = choices;
  const change = (changes: Partial<CustomText>) => setChoices((latest) => ({ ...latest, ...changes }));

  const print = () => {
    // It says itself what goes wrong.
    void printLabels({ labels: [createCustomLabel(label, choices)], count });
    requestClose();
  };
  const sizes = getSizes();
  const aligns = getAligns();
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Custom Text Label")} onClose={requestClose} />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>
        <PickerRow
          picker={TextPicker}
          title={t("Text")}
          description={text || t("Nothing yet")}
          value={text}
          onChange={(value) => change({ text: value })}
        />
        <Divider />
        <PickerRow
          picker={OptionPicker<FontSize>}
          title={t("Size")}
          description={sizes.find(({ value }) => value === fontSize)?.label}
          options={sizes}
          value={fontSize}
          onChange={(value) => change({ fontSize: value })}
        />
        <Divider />
        <PickerRow
          picker={OptionPicker<TextAlign>}
          title={t("Alignment")}
          description={aligns.find(({ value }) => value === textAlign)?.label}
          options={aligns}
          value={textAlign}
          onChange={(value) => change({ textAlign: value })}
        />
        <Divider />
        <PickerRow
          picker={QuantityPicker}
          title={t("Quantity")}
          description={String(count)}
          value={count}
          onChange={setCount}
        />
      </Drawer.Content>
      <Drawer.FooterButton text={t("Print")} disabled={!text.trim()} onPress={print} />
    </Drawer>
  );
};
