/*
 * Turns the day's shifts into one flat list of rows, each person's heading followed by their
 * cards, and leaves scrolling and the empty states to ShiftRows.
 */
import { StyleSheet } from "react-native";
import { Heading } from "../../../components";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../components/ShiftSummaryCard";
import { buildCalendarScheduleShiftsByPerson, groupAndOrganizeShiftsByPerson } from "../../model/calendar";
import { type GroupedViewProps, ShiftRows } from "./ShiftRows";

const DETAILS = { [ShiftSummaryCardDetails.Role]: true, [ShiftSummaryCardDetails.Stations]: true };

/** The shifts by person. */
export const NameView = ({ calendarViewShifts, onCardPress, ...rest }: GroupedViewProps) => {
  const sections = groupAndOrganizeShiftsByPerson(calendarViewShifts);
  // Each element needs a key, since ShiftRows reads it for the FlatList. The list for onCardPress
  // is built from the same sections, and only at a tap.
  const rows = sections.flatMap(({ title, data }) => [
    <Heading key={`name ${title}`} level={2} variant="subtitle1" style={styles.name}>
      {title}
    </Heading>,
    ...data.map((shift) => (
      <ShiftSummaryCard
        key={shift.id}
        shift={shift}
        detailsToShow={DETAILS}
        onPress={() => onCardPress(shift, buildCalendarScheduleShiftsByPerson(sections))}
      />
    )),
  ]);
  return <ShiftRows {...rest} rows={rows} />;
};

const styles = StyleSheet.create({ name: { marginTop: 8, fontSize: 16 } });
