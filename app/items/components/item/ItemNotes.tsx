/*
 * Lists the notes of an item, each as one line with its text and the numbers of comments and
 * readers. A note's body stores people by id; the ids are exchanged for names from the employees
 * context while drawing, so a changed name shows without touching the note. Without notes nothing
 * is drawn.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Icon, type IconName, Text } from "../../../components";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { getId } from "../../../core/globalId";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { useEmployees } from "../../../people/EmployeesContext";
import type { ItemResultRecord } from "../records/itemResultRecord";

graphql`
  fragment ItemNotes_itemResult on ItemResult {
    notes {
      id
      body
      noteActions {
        id
      }
      noteReaders {
        id
      }
    }
  }
`;

/**
 * Taken from the record's type, so it follows the fragment's fields.
 */
type Note = NonNullable<ItemResultRecord["notes"]>[number];

/** What people wrote about an item. */
export const ItemNotes = ({ notes }: { readonly notes: readonly Note[] | null | undefined }) =>
  notes?.map((note) => <ItemNote key={note.id} note={note} />);

/** People stand in a text as @[ and ] around their database id. */
const MENTION = /@\[([^\]]*)\]/g;

const ItemNote = ({ note: { body, noteActions, noteReaders } }: { readonly note: Note }) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const employees = useEmployees();
  // For "Ask @[42] first" the pattern captures "42", and the whole "@[42]" is replaced by "@" and
  // the full name. Anyone who isn't found, also while there are no employees yet, becomes "@…", so
  // a raw id never shows. The pattern needs its g flag, since replaceAll throws without it.
  const nameOf = (personId: string) => {
    // Employees carry global ids but the text has database ids, so getId converts before
    // comparing.
    const person = employees?.find(({ id }) => getId(id) === personId);
    return person ? `@${getFullName(person)}` : "@…";
  };
  return (
    <View style={styles.note}>
      <Icon name="note-text-outline" size={layoutMetrics.icon.sm} color={colors.textMuted} />
      <Text variant="body2" numberOfLines={3} style={styles.body}>
        {(body ?? "").replaceAll(MENTION, (_, personId: string) => nameOf(personId))}
      </Text>
      <Count icon="comment-outline" name={t("Comments")} count={noteActions?.length ?? 0} />
      <Count icon="eye-outline" name={t("Readers")} count={noteReaders?.length ?? 0} />
    </View>
  );
};

interface CountProps {
  readonly icon: IconName;
  readonly name: string;
  readonly count: number;
}

/**
 * The icon and the number form one image for screen readers, read as "Comments: 3". The number
 * itself is hidden from them, or it would be read twice. A count of 0 is still shown.
 */
const Count = ({ icon, name, count }: CountProps) => {
  const { colors } = useAppTheme();
  return (
    <View role="img" aria-label={`${name}: ${count}`} style={countStyle}>
      <Icon name={icon} size={16} color={colors.textMuted} />
      <Text variant="caption" aria-hidden style={{ color: colors.textMuted }}>
        {count}
      </Text>
    </View>
  );
};

const countStyle = { flexDirection: "row", alignItems: "center", gap: 4 } as const;

/**
 * minWidth 0 lets a long text shrink and be cut after three lines instead of pushing the counts
 * out of the row.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    note: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 12,
      paddingVertical: 8,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.gray100,
    },
    body: { flex: 1, minWidth: 0 },
  });
