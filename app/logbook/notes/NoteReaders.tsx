/*
 * Lists who has read a note, one row with name and time for each reading, in the order in which
 * the note gives them. The data is read through a Relay fragment, so the list is drawn again when
 * the note's readers change in the store.
 */
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Divider, Text } from "../../components";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";
import type { NoteReaders_note$key } from "./__generated__/NoteReaders_note.graphql";
import { getFormattedDisplayDate } from "./dates";

const fragment = graphql`
  fragment NoteReaders_note on Note {
    noteReaders {
      id
      createTimestamp
      reader {
        firstName
        lastName
      }
    }
  }
`;

/** The people who have read a note, each with the time of the first reading. */
export const NoteReaders = ({ note }: { readonly note: NoteReaders_note$key }) => {
  const { noteReaders } = useFragment(fragment, note);
  // Missing readers and an empty list look the same.
  if (!noteReaders?.length) return <Text style={styles.none}>{t("None")}</Text>;
  // Each row but the first has a divider above it, so three readers get two dividers and none
  // stands at the edges.
  return (
    <View role="list">
      {noteReaders.map(({ id, createTimestamp, reader }, at) => (
        <View key={id} role="listitem">
          {at > 0 && <Divider />}
          <View style={styles.reader}>
            <Text variant="body2" style={styles.name}>
              {getFullName(reader)}
            </Text>
            <Text variant="body2">{getFormattedDisplayDate(createTimestamp ?? 0)}</Text>
          </View>
        </View>
      ))}
    </View>
  );
};

/**
 * If a name and its time don't fit side by side, the time wraps to the next line.
 */
const styles = StyleSheet.create({
  none: { paddingHorizontal: 16, paddingVertical: 12 },
  reader: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "space-between",
    columnGap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  name: { flexShrink: 1 },
});
