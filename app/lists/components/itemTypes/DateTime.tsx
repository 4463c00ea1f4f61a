import { useState } from "react";
import { graphql } from "react-relay";
import { DateTimePicker } from "../../../components/DateTimePicker";
import { type DateTime as Time, fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import { ITEM_TYPES } from "../../engine/itemTypes";
import { ItemTypeButton } from "./ItemTypeButton";
import { ItemTypeModal } from "./ItemTypeModal";
import type { ItemControlProps } from "./types";

graphql`
  fragment DateTime_itemResult on ItemResult {
    resultDouble
    itemTemplate {
      type
    }
  }
`;

/** A time of day, with its day or of the day on which it was given. Kept as unix seconds. */
export const DateTime = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const [chosen, setChosen] = useState<Time | null>(null);
  const saved = itemResult.resultDouble;
  const hasDay = itemTemplate.type === ITEM_TYPES.DATE_TIME;
  const format = hasDay ? "MMM D, YYYY h:mm A" : "h:mm A";
  const label = saved == null ? t("Select Time") : fromSeconds(saved).format(format);
  return (
    <>
      <ItemTypeButton
        leadingIcon="clock-outline"
        label={label}
        accessibilityLabel={`${promptText} ${label}`}
        aria-busy={isSaving}
        outlined={saved == null}
        disabled={isReadOnly}
        onPress={() => setChosen(saved == null ? now() : fromSeconds(saved))}
      />
      <ItemTypeModal
        visible={chosen !== null}
        closeModal={() => setChosen(null)}
        modalHeader={promptText}
        onComplete={() => {
          setChosen(null);
          commit({ resultDouble: chosen?.startOf("minute").unix() });
        }}
      >
        {chosen && (
          <DateTimePicker date={chosen} onDateChange={setChosen} mode={hasDay ? "datetime" : "time"} />
        )}
      </ItemTypeModal>
    </>
  );
};
