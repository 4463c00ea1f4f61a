import { useState } from "react";
import { Divider, type PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { SwitchRow } from "../../components/settingsRows";
import { inTextLanguage, now } from "../../core/time";
import { t } from "../../core/translator";
import type { LabelPrinting } from "../printing/labelPrinting";
import { createDateLabel, type DateChoices, type LabelEmphasis } from "./dateLabel";
import { DatePicker, OptionPicker, PickerRow, QuantityPicker } from "./pickers";

interface Props extends PopupProps {
  readonly printLabels: LabelPrinting["printLabels"];
}

const getEmphases = (): readonly { readonly label: string; readonly value: LabelEmphasis }[] => [
  { value: "Date", label: t("Date") },
  { value: "Time", label: t("Time") },
];

/** A label with a day and a time in large letters. */
export const DateLabelModal = ({ printLabels, open, requestClose, cancel }: Props) => {
  const [choices, setChoices] = useState<DateChoices>(() => ({
    selectedDate: now(),
    labelEmphasis: "Date",
    includeTimeOfDay: true,
    includeName: true,
  }));
  const [count, setCount] = useState(1);
  const { selectedDate, labelEmphasis, includeTimeOfDay, includeName } = choices;
  const change = (changes: Partial<DateChoices>) => setChoices((latest) => ({ ...latest, ...changes }));
  const toggle = (name: "includeTimeOfDay" | "includeName", value: boolean) => change({ [name]: value });

  const print = () => {
    // It says itself what goes wrong.
    void printLabels({ labels: [createDateLabel(choices)], count });
    requestClose();
  };
  const emphases = getEmphases();
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Date Label")} onClose={requestClose} />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>
        <PickerRow
          picker={DatePicker}
          title={t("Date")}
          description={inTextLanguage(selectedDate).format("dddd, MMMM Do YYYY, h:mm a")}
          value={selectedDate}
          onChange={(value) => change({ selectedDate: value })}
        />
        <Divider />
        <PickerRow
          picker={OptionPicker<LabelEmphasis>}
          title={t("Emphasis")}
          description={emphases.find(({ value }) => value === labelEmphasis)?.label}
          options={emphases}
          value={labelEmphasis}
          onChange={(value) => change({ labelEmphasis: value })}
        />
        <Divider />
        <PickerRow
          picker={QuantityPicker}
          title={t("Quantity")}
          description={String(count)}
          value={count}
          onChange={setCount}
        />
        <Divider />
        <SwitchRow
          name="includeTimeOfDay"
          title={t("Include print time")}
          value={includeTimeOfDay}
          onSwitchChange={toggle}
        />
        <Divider />
        <SwitchRow
          name="includeName"
          title={t("Include person name")}
          value={includeName}
          onSwitchChange={toggle}
        />
      </Drawer.Content>
      <Drawer.FooterButton text={t("Print")} onPress={print} />
    </Drawer>
  );
};
