import { useState } from "react";
import { IconButton, ListItem } from "../../../components";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { type DateTime, fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import { ItemTypeModal } from "../itemParts/ItemTypeModal";

interface Props {
  readonly title: string;
  readonly value: number | undefined;
  /** What no time means. */
  readonly none: string;
  readonly onChange: (value: number | undefined) => void;
}

/** A row with a time that can be left open. */
export const MomentRow = ({ title, value, none, onChange }: Props) => {
  const [chosen, setChosen] = useState<DateTime | null>(null);
  return (
    <>
      <ListItem
        title={title}
        description={value === undefined ? none : fromSeconds(value).format("MMM D, YYYY [at] h:mm A")}
        right={
          value === undefined ? undefined : (
            <IconButton
              iconName="close"
              accessibilityLabel={`${t("Clear")} ${title}`}
              onPress={() => onChange(undefined)}
            />
          )
        }
        onPress={() => setChosen(value === undefined ? now().add(30, "minute") : fromSeconds(value))}
      />
      <ItemTypeModal
        visible={chosen !== null}
        closeModal={() => setChosen(null)}
        modalHeader={title}
        onComplete={() => {
          setChosen(null);
          onChange(chosen?.startOf("minute").unix());
        }}
      >
        {chosen && <DateTimePicker date={chosen} onDateChange={setChosen} mode="datetime" />}
      </ItemTypeModal>
    </>
  );
};
