/*
 * Asks for the points that the people of the current location have earned in a range of time and
 * lists them in the order wanted. Places are worked out first and the sorting follows, so the
 * trophies do not depend on the order shown. A width common to all rows keeps the columns in line.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Divider, Icon, Text } from "../../../components";
import { type AppTheme, useAppTheme } from "../../../components/theme";
import { UserAvatar } from "../../../components/UserAvatar";
import type { SortOrder } from "../../../core/records/comparator";
import { getFullName } from "../../../core/text/names";
import type { DateRange } from "../../../core/time/dateRanges";
import { t } from "../../../core/translator";
import { getCurrentModeInput, QueryState, useQuery } from "../../../graphql/client";
import type {
  PointsReportContainerQuery,
  PointsReportContainerQuery$data,
} from "./__generated__/PointsReportContainerQuery.graphql";
import { order, rank, type Ranked } from "./ranking";

const query = graphql`
  query PointsReportContainerQuery($locationId: ID!, $pointsFilter: PointsFilter) {
    location(id: $locationId) {
      id
      name
      employees {
        id
        firstName
        lastName
        points(filter: $pointsFilter)
        profilePic {
          id
          fileURI
        }
      }
    }
  }
`;

/**
 * Taken from the generated type of the answer, so it follows any change to the fields in the
 * query.
 */
type Person = NonNullable<NonNullable<PointsReportContainerQuery$data["location"]>["employees"]>[number];

interface Props {
  readonly range: DateRange;
  readonly orderBy: string;
  readonly direction: SortOrder;
}

/**
 * An estimate per character, with the decimal point counted as one too.
 */
const ESTIMATED_POINT_DIGIT_WIDTH = 12;

/**
 * Zero is written as a dash, just like missing points. Otherwise there is one decimal: 4 becomes
 * "4.0" and 12.5 stays "12.5".
 */
const writePoints = (points: number | null | undefined): string => (points ? points.toFixed(1) : "–");

export const PointsRanking = ({ range: [afterTimestamp, beforeTimestamp], orderBy, direction }: Props) => {
  // Both ends of the range are variables of the query, so another period or a new day leads to
  // another request.
  const result = useQuery<PointsReportContainerQuery>(
    query,
    { locationId: getCurrentModeInput().id, pointsFilter: { afterTimestamp, beforeTimestamp } },
    { online: true },
  );
  return (
    <QueryState query={result} data={result.data?.location?.employees} mustBeNew empty={t("No People Added")}>
      {(people) => {
        // Ranked before it is ordered: somebody in second place keeps that trophy when the list is
        // sorted by name.
        const ranked = rank(people);
        // Finds the longest number to be written. With 4 and 12.5 points the lengths are 3 and 4,
        // so each row reserves 4 * 12 = 48. Missing points count as "0.0". Without people the
        // result would be -Infinity, but then there is no row to use it.
        const digits = Math.max(...ranked.map(({ points }) => (points ?? 0).toFixed(1).length));
        return (
          <FlatList
            data={order(ranked, orderBy, direction)}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => (
              <PersonPointsRow person={item} pointsWidth={digits * ESTIMATED_POINT_DIGIT_WIDTH} />
            )}
            ItemSeparatorComponent={Divider}
          />
        );
      }}
    </QueryState>
  );
};

/**
 * Places begin at 1, hence the `- 1`. From place 4 on the index lies beyond the three colors and
 * gives undefined, which draws no trophy. People without points get none either, even if their
 * place is among the first three.
 */
const getTrophyColor = (points: number | null | undefined, place: number, colors: AppTheme["colors"]) =>
  points ? [colors.blue500, colors.blue300, colors.blue100][place - 1] : undefined;

interface RowProps {
  readonly person: Ranked<Person>;
  /**
   * The same for all rows of a list, as each row alone cannot know how wide the others are.
   */
  readonly pointsWidth: number;
}

const PersonPointsRow = ({ person, pointsWidth }: RowProps) => {
  const { colors } = useAppTheme();
  const { points, rank: place, firstName, lastName, profilePic } = person;
  const trophy = getTrophyColor(points, place, colors);
  return (
    <View style={styles.row}>
      <Text
        variant="h6"
        style={[styles.points, { minWidth: pointsWidth, color: points ? colors.text : colors.textMuted }]}
      >
        {writePoints(points)}
      </Text>
      <View style={styles.trophy}>
        {trophy && (
          <Icon name="trophy" size={20} color={trophy} accessibilityLabel={t("Place %{place}", { place })} />
        )}
      </View>
      <Text style={styles.name}>{getFullName(person)}</Text>
      <UserAvatar
        size={32}
        firstName={firstName}
        lastName={lastName}
        uri={profilePic?.fileURI}
        backgroundColor={colors.blue50}
        textColor={colors.primary}
      />
    </View>
  );
};

/**
 * The trophy's box has a fixed width and is drawn even when empty, so names begin at the same
 * position with and without a trophy.
 */
const styles = StyleSheet.create({
  row: { minHeight: 64, flexDirection: "row", alignItems: "center", paddingHorizontal: 16 },
  points: { textAlign: "right" },
  trophy: { width: 44, alignItems: "center" },
  name: { flex: 1 },
});
