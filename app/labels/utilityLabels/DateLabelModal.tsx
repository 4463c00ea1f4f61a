/*
 * Lets people make a label from a date and time, with one of them emphasized, and print copies of
 * it. Until somebody picks a date, the current time stands in for it, both in the row that shows
 * it and in the label. `createDateLabel` builds the label when Print is pressed, from the choices
 * and the date at that moment.
 */
import { useState } from "react";
import { Divider, type PopupProps } from "../../components";
import { SwitchRow } from "../../components/settingsRows";
import { useMinute } from "../../components/useMinute";
import { type DateTime, inTextLanguage, now } from "../../core/time";
import { t } from "../../core/translator";
import type { LabelPrinting } from "../printing/labelPrinting";
import { createDateLabel, type DateChoices, type LabelEmphasis } from "./dateLabel";
import { MakeLabelDrawer } from "./MakeLabelDrawer";
import { DatePicker, OptionRow, PickerRow, QuantityRow } from "./pickers";

interface Props extends PopupProps {
  readonly printLabels: LabelPrinting["printLabels"];
}

/**
 * The values go into the label's choices as they are; only the labels are translated, at each
 * drawing.
 */
const getEmphases = (): readonly { readonly label: string; readonly value: LabelEmphasis }[] => [
  { value: "Date", label: t("Date") },
  { value: "Time", label: t("Time") },
];

/** Makes a label with a day and a time in large letters. */
export const DateLabelModal = ({ printLabels, ...popup }: Props) => {
  // The date is left out of these choices because it may not have been chosen, while `DateChoices`
  // requires one.
  const [choices, setChoices] = useState<Omit<DateChoices, "selectedDate">>({
    labelEmphasis: "Date",
    includeTimeOfDay: true,
    includeName: true,
  });
  // Undefined means that nobody has chosen. Storing `now()` here instead would freeze the label at
  // the time the drawer opened.
  const [chosenDate, setChosenDate] = useState<DateTime>();
  // Draws again as the minutes pass; otherwise the shown date would stay at that of the last
  // drawing.
  useMinute();
  // A function, so that printing reads the clock anew. If the drawer opens on March 11 and Print
  // is pressed on March 12, the label says March 12. A chosen date stays as it is.
  const getDate = () => chosenDate ?? now();
  const [count, setCount] = useState(1);
  const { labelEmphasis, includeTimeOfDay, includeName } = choices;
  const change = (changes: Partial<typeof choices>) => setChoices((latest) => ({ ...latest, ...changes }));
  // The names of the switches must equal the keys of the choices, since the name becomes the key
  // that is changed.
  const toggle = (name: "includeTimeOfDay" | "includeName", value: boolean) => change({ [name]: value });
  return (
    <MakeLabelDrawer
      {...popup}
      title={t("Date Label")}
      disabled={count === 0}
      print={() => printLabels({ labels: [createDateLabel({ ...choices, selectedDate: getDate() })], count })}
    >
      <PickerRow
        picker={DatePicker}
        title={t("Date")}
        description={inTextLanguage(getDate()).format("dddd, MMMM Do YYYY, h:mm a")}
        value={getDate()}
        onChange={setChosenDate}
      />
      <Divider />
      <OptionRow
        title={t("Emphasis")}
        options={getEmphases()}
        value={labelEmphasis}
        onChange={(value) => change({ labelEmphasis: value })}
      />
      <Divider />
      <QuantityRow value={count} onChange={setCount} />
      <Divider />
      <SwitchRow
        name="includeTimeOfDay"
        title={t("Include print time")}
        value={includeTimeOfDay}
        onSwitchChange={toggle}
      />
      <SwitchRow
        name="includeName"
        title={t("Include person name")}
        value={includeName}
        onSwitchChange={toggle}
      />
    </MakeLabelDrawer>
  );
};
