import { useState } from "react";
import { View } from "react-native";
import { graphql } from "react-relay";
import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import { type DateTime, fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import { ItemTypeButton } from "./ItemTypeButton";
import { ItemTypeModal } from "./ItemTypeModal";
import type { ItemControlProps } from "./types";

graphql`
  fragment DatePicker_itemResult on ItemResult {
    resultDouble
  }
`;

/** A day, kept as the unix seconds at which it begins here. */
export const DatePicker = ({ itemResult, promptText, isReadOnly, isSaving, commit }: ItemControlProps) => {
  const [chosen, setChosen] = useState<DateTime | null>(null);
  const saved = itemResult.resultDouble;
  const label = saved == null ? t("Select Date") : fromSeconds(saved).format("MMM D, YYYY");
  return (
    <>
      <ItemTypeButton
        leadingIcon="calendar"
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
          commit({ resultDouble: chosen?.startOf("day").unix() });
        }}
      >
        <View style={CALENDAR}>
          <DateRangePicker
            isSingleDayPicker
            maxStartDate={now().subtract(YEARS_BACK, "year")}
            maxEndDate={now().add(YEARS_AHEAD, "year")}
            startDate={chosen}
            onChange={([day]) => day && setChosen(day)}
          />
        </View>
      </ItemTypeModal>
    </>
  );
};

const YEARS_BACK = 2;
const YEARS_AHEAD = 5;

/** Shows a month and the begin of the next one, so that people see that it scrolls. */
const CALENDAR = { alignSelf: "stretch", height: 400 } as const;
