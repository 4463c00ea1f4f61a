/*
 * Flattens two levels of grouping, roles and the stations in them, into the single list of keyed
 * rows that ShiftRows draws.
 */
import { StyleSheet } from "react-native";
import { Heading, useAppTheme } from "../../../components";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../components/ShiftSummaryCard";
import {
  buildCalendarScheduleShiftsByRole,
  groupAndOrganizeShiftsByRoleAndStation,
} from "../../model/calendar";
import { getAssignee } from "./assignee";
import { type GroupedViewProps, ShiftRows } from "./ShiftRows";

/**
 * Role and stations are left out because the headings above the cards already give them.
 */
const DETAILS = { [ShiftSummaryCardDetails.Duration]: true, [ShiftSummaryCardDetails.Assignee]: true };

/** The shifts by role, and in it by station. */
export const RoleView = ({ calendarViewShifts, onCardPress, ...rest }: GroupedViewProps) => {
  const { colors } = useAppTheme();
  const sections = groupAndOrganizeShiftsByRoleAndStation(calendarViewShifts);
  // A section without a role or station name gets no heading, but its cards still appear. The
  // index keeps heading keys apart when two roles share a station: "role 0 Bar" and "role 1 Bar".
  // Card keys include the station, so a shift listed under two of them doesn't give the same key
  // twice.
  const rows = sections.flatMap(({ role, data }, at) => [
    ...(role
      ? [
          <Heading key={`role ${at}`} level={2} variant="h6" style={[styles.role, { color: colors.primary }]}>
            {role}
          </Heading>,
        ]
      : []),
    ...data.flatMap(({ station, data: shifts }) => [
      ...(station
        ? [
            <Heading key={`role ${at} ${station}`} level={3} variant="subtitle1">
              {station}
            </Heading>,
          ]
        : []),
      ...shifts.map((shift) => (
        <ShiftSummaryCard
          key={`${shift.id}-${station}`}
          shift={shift}
          detailsToShow={DETAILS}
          assignee={getAssignee(shift)}
          onPress={() => onCardPress(shift, buildCalendarScheduleShiftsByRole(sections))}
        />
      )),
    ]),
  ]);
  return <ShiftRows {...rest} rows={rows} />;
};

const styles = StyleSheet.create({ role: { marginTop: 8 } });
