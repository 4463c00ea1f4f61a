/*
 * Lists who else works at the shift's location during the shift. The server returns the shifts
 * that overlap in time at all locations, and buildCoworkers cuts them down to one for each person
 * at this location. What is left becomes a row with picture, name and hours.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Text, useAppTheme } from "../../../components";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { PersonAvatar } from "../../../people/PersonAvatar";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { formatTimeRange } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import type { ShiftCoworkers_online_Query } from "./__generated__/ShiftCoworkers_online_Query.graphql";
import { buildCoworkers } from "./buildCoworkers";

/**
 * Relay wants the name of a query to begin with the name of its module, so renaming the file means
 * renaming the query and its generated type. The ids of location and person are what
 * buildCoworkers filters by; the rest is for the rows.
 */
const query = graphql`
  query ShiftCoworkers_online_Query($mode: ModeInput!, $filter: ScheduleShiftsFilter) {
    allScheduleShifts(mode: $mode, filter: $filter) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
          location {
            id
          }
          person {
            id
            firstName
            lastName
            isActive
            profilePic {
              id
              fileURI
              thumbnail {
                id
                fileURI
              }
            }
          }
        }
      }
    }
  }
`;

/** The others who work at the shift's location while it lasts, if there are any. */
export const ShiftCoworkers = ({ shift }: { readonly shift: FormattedShift }) => {
  const { colors } = useAppTheme();
  const personId = useSelector(selectAuthedPersonId);
  // For a shift from 12 to 16, a coworker's from 8 to 13 is found, as it starts before 16 and ends
  // after 12.
  const { data } = useQuery<ShiftCoworkers_online_Query>(query, {
    filter: {
      // Finds all shifts that overlap this one, since most coworkers come and go at other times.
      startingBeforeTimestamp: shift.endTimestamp,
      endingAfterTimestamp: shift.startTimestamp,
      includeAllLocations: true,
      includeUnpublished: false,
    },
  });
  // The location has to be compared here, because the query asks for all of them. Both the viewer
  // and the shift's owner are left out, so people who look at a coworker's shift don't find
  // themselves in the list. Somebody with two overlapping shifts appears once, with the hours of
  // the one that the server sent first.
  const coworkers = buildCoworkers({
    personId,
    scheduleShifts: data?.allScheduleShifts,
    shiftLocationId: shift.location?.id,
    shiftOwnerId: shift.person?.id,
  });
  // Without rows the heading would stand alone, so the whole block is left out.
  if (coworkers.length === 0) return null;
  return (
    <View style={styles.block}>
      <Text variant="subtitle1" style={{ color: colors.textMuted }}>
        {t("Shift coworkers")}
      </Text>
      {coworkers.map(({ id, person, startTimestamp, endTimestamp }) => (
        <View key={id} accessible aria-label={getFullName(person)} style={styles.row}>
          <PersonAvatar person={person} size={40} />
          <View style={styles.texts}>
            <Text>{getFullName(person)}</Text>
            <Text variant="body2" style={{ color: colors.textMuted }}>
              {formatTimeRange(startTimestamp ?? 0, endTimestamp ?? 0)}
            </Text>
          </View>
        </View>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  block: { gap: 12 },
  row: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1 },
});
