/*
 * Heads a shift's card with the full name of its person and a link that hands that person to the
 * function from useShowSchedule. Without a person the heading reads "Open shift" and the link is
 * left out, since there is nobody whose schedule could be shown.
 */
import { StyleSheet, View } from "react-native";
import { Heading } from "../../../components";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { LinkButton } from "../../components/LinkButton";
import type { FormattedShift, SchedulePerson } from "../../model/records";
import { RequestedShiftCard } from "./RequestedShiftCard";
import { useShowSchedule } from "./useShowSchedule";

interface Props {
  /** Nobody for an open shift. */
  readonly person: SchedulePerson | null | undefined;
  /**
   * Null goes on to the card as it is, which then says that the shift is gone from the schedule.
   */
  readonly shift: FormattedShift | null;
}

/** A person and the shift that they have, with a link to the rest of their schedule. */
export const ShiftOwner = ({ person, shift }: Props) => {
  const showSchedule = useShowSchedule();
  return (
    <View>
      <View style={styles.header}>
        <Heading level={2} variant="subtitle1" style={styles.name}>
          {person ? getFullName(person) : t("Open shift")}
        </Heading>
        {person && <LinkButton underlined label={t("See schedule")} onPress={() => showSchedule(person)} />}
      </View>
      <RequestedShiftCard shift={shift} />
    </View>
  );
};

const styles = StyleSheet.create({
  header: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 16 },
  name: { flex: 1 },
});
