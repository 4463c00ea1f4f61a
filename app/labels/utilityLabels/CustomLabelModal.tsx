/*
 * Lets people type a text, choose its size, alignment and number of copies, and print it on a
 * label. The choices live in one state object and the count in another; the rows change them, and
 * `createCustomLabel` turns them into a label only when Print is pressed. `MakeLabelDrawer`
 * handles printing and closing, and the state here lasts as long as the component is mounted.
 */
import { useState } from "react";
import { Divider, type PopupProps } from "../../components";
import { t } from "../../core/translator";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { Label } from "../printing/PrintRequest";
import { createCustomLabel, type CustomText, type FontSize, type TextAlign } from "./customLabel";
import { MakeLabelDrawer } from "./MakeLabelDrawer";
import { OptionRow, PickerRow, QuantityRow, TextPicker } from "./pickers";

interface Props extends PopupProps {
  /** The stored label with its template. */
  readonly label: Label;
  /**
   * Gives false if the labels weren't accepted, and the drawer then stays open with the choices
   * kept.
   */
  readonly printLabels: LabelPrinting["printLabels"];
}

/**
 * A function rather than a constant, so that `t` runs at each drawing and not once when the module
 * loads. The values are the keys by which `createCustomLabel` looks up the points, so only the
 * labels are translated.
 */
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

/** Makes a label with somebody's own words. */
export const CustomLabelModal = ({ label, printLabels, ...popup }: Props) => {
  const [choices, setChoices] = useState<CustomText>({ text: "", fontSize: "Medium", textAlign: "Left" });
  const [count, setCount] = useState(1);
  const { text, fontSize, textAlign } = choices;
  // Merges into the latest state, so two changes before the next drawing don't undo each other.
  const change = (changes: Partial<CustomText>) => setChoices((latest) => ({ ...latest, ...changes }));
  // Text of nothing but spaces can't be printed, yet it counts as written, so the drawer treats it
  // as unsaved. A count of 0 also disables printing.
  return (
    <MakeLabelDrawer
      {...popup}
      title={t("Custom Text Label")}
      disabled={!text.trim() || count === 0}
      isWritten={text !== ""}
      print={() => printLabels({ labels: [createCustomLabel(label, choices)], count })}
    >
      <PickerRow
        picker={TextPicker}
        title={t("Text")}
        description={text || t("Nothing yet")}
        value={text}
        onChange={(value) => change({ text: value })}
      />
      <Divider />
      <OptionRow
        title={t("Size")}
        options={getSizes()}
        value={fontSize}
        onChange={(value) => change({ fontSize: value })}
      />
      <Divider />
      <OptionRow
        title={t("Alignment")}
        options={getAligns()}
        value={textAlign}
        onChange={(value) => change({ textAlign: value })}
      />
      <Divider />
      <QuantityRow value={count} onChange={setCount} />
    </MakeLabelDrawer>
  );
};
