/*
 * Counts the readers of a note and opens a dialog that lists them. One fragment result serves
 * both: its `noteReaders` are counted here, and the whole of it is the reference that
 * `NoteReaders` receives. Each post holds its own open or closed state.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Text, Touchable } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { NoteReaders } from "../../../logbook/notes/NoteReaders";
import type { PostViews_note$key } from "./__generated__/PostViews_note.graphql";

const fragment = graphql`
  fragment PostViews_note on Note {
    noteReaders {
      id
    }
    ...NoteReaders_note
  }
`;

/** The number of people who have read a post. A press shows their names. */
export const PostViews = ({ note }: { readonly note: PostViews_note$key }) => {
  const data = useFragment(fragment, note);
  const { colors } = useAppTheme();
  const [showsReaders, setShowsReaders] = useState(false);
  // A missing list counts as 0. Then "0 views" is plain text that cannot be pressed, as there are
  // no names to show; one reader gives "1 view" and a press target.
  const count = data.noteReaders?.length ?? 0;
  const text = t({ one: "1 view", other: "%{count} views" }, { count });
  if (count === 0) return <Text variant="body2">{text}</Text>;
  return (
    <>
      <Touchable onPress={() => setShowsReaders(true)} style={styles.target}>
        <Text variant="body2" style={{ color: colors.primary }}>
          {text}
        </Text>
      </Touchable>
      {showsReaders && (
        <DialogBox title={t("Entry readers")} close={() => setShowsReaders(false)}>
          <DialogBox.Content paddingHorizontal={8}>
            <NoteReaders note={data} />
          </DialogBox.Content>
        </DialogBox>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  target: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    alignItems: "flex-end",
    justifyContent: "center",
  },
});
