/*
 * Draws one row of the list from the fields of its own fragment. The parent passes a reference,
 * which useFragment turns into data and keeps up to date, so a changed note is drawn again even
 * when memo sees the same props. The selection arrives as a prop and also feeds the style sheet,
 * so background, texts and icons change together.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Text } from "../../components";
import { ColumnRow } from "../../components/SideColumn";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { fromSeconds } from "../../core/time";
import { getFullName } from "../../people/display";
import { useEmployees } from "../../people/EmployeesContext";
import { PersonAvatar } from "../../people/PersonAvatar";
import { renderMentionNames } from "../notes/mentions";
import { CommentCount, NoteFlag, ReaderCount } from "../notes/NoteIcons";
import type { NotesColumnRow_note$key } from "./__generated__/NotesColumnRow_note.graphql";

/**
 * Actions and readers are asked for by id alone, since just their number is shown. The author is
 * unmasked, so its fields arrive with the row's own data and can go straight to the avatar and
 * getFullName.
 */
const fragment = graphql`
  fragment NotesColumnRow_note on Note {
    id
    body
    createTimestamp
    flagType
    noteActions {
      id
    }
    noteReaders {
      id
    }
    author {
      ...NoteAuthor_author @relay(mask: false)
    }
  }
`;

interface Props {
  readonly note: NotesColumnRow_note$key;
  readonly isSelected: boolean;
  /**
   * Takes the id, so that one function can serve all rows. A separate closure for each row would
   * be a new prop on each render and defeat the memo.
   */
  readonly onPress: (id: string) => void;
}

/** One entry in the list. Its day is in the heading above. */
export const NotesColumnRow = memo(({ note, isSelected, onPress }: Props) => {
  const { id, body, createTimestamp, flagType, noteActions, noteReaders, author } = useFragment(
    fragment,
    note,
  );
  const styles = useDynamicStyleSheet(sheet, { isSelected });
  const employees = useEmployees();
  // A note without an author gives the avatar an empty object, and missing actions count as 0. The
  // time is formatted without a day: five past one in the afternoon reads "1:05pm".
  return (
    <ColumnRow isSelected={isSelected} onPress={() => onPress(id)} style={styles.row}>
      <PersonAvatar person={author ?? {}} size={40} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text variant="subtitle1" numberOfLines={1} style={styles.name}>
            {getFullName(author)}
          </Text>
          <Text variant="body2" style={styles.time}>
            {fromSeconds(createTimestamp ?? 0).format("h:mma")}
          </Text>
        </View>
        <Text variant="body2" numberOfLines={2} style={styles.text}>
          {renderMentionNames(body, employees)}
        </Text>
        <View style={styles.icons}>
          <ReaderCount readerCount={noteReaders?.length} isSelected={isSelected} />
          <CommentCount count={noteActions?.length ?? 0} isSelected={isSelected} />
          <NoteFlag flagType={flagType} isSelected={isSelected} />
        </View>
      </View>
    </ColumnRow>
  );
});

const sheet = ({ colors }: AppTheme, { isSelected }: { readonly isSelected: boolean }) => {
  // On the blue of a selected row all texts turn white, including the time, which is muted
  // otherwise.
  const pick = (usual: string) => (isSelected ? colors.white1 : usual);
  // `minWidth: 0` lets the texts shrink below the width of their content, so a long name is cut
  // short instead of pushing the time out. The automatic left margin holds the time at the right
  // edge.
  return StyleSheet.create({
    row: {
      flexDirection: "row",
      gap: 12,
      backgroundColor: isSelected ? colors.blue500 : colors.surface,
    },
    texts: { flex: 1, minWidth: 0, gap: 4 },
    line: { flexDirection: "row", alignItems: "baseline", gap: 8 },
    name: { flexShrink: 1, minWidth: 0, color: pick(colors.text) },
    text: { color: pick(colors.text) },
    time: { marginLeft: "auto", color: pick(colors.textMuted) },
    icons: { flexDirection: "row", alignItems: "center", gap: 16 },
  });
};
