import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { NoteAuthor } from "../notes/NoteAuthor";
import { ReaderCount } from "../notes/NoteIcons";
import { NoteStatusBanner } from "../notes/NoteStatusBanner";
import { NoteText } from "../notes/NoteText";
import type { NoteListScreen_note$key } from "./__generated__/NoteListScreen_note.graphql";
import { NoteAction } from "./NoteAction";

const fragment = graphql`
  fragment NoteListScreen_note on Note {
    id
    body
    createTimestamp
    flagType
    author {
      ...NoteAuthor_author @relay(mask: false)
    }
    noteReaders {
      id
    }
    noteActions {
      id
      ...NoteAction_noteAction
    }
  }
`;

interface Props {
  readonly note: NoteListScreen_note$key;
}

/** A note, what others wrote about it, and the place to write more. */
export const NoteListScreen = ({ note }: Props) => {
  const { body, createTimestamp, flagType, author, noteReaders, noteActions } = useFragment(fragment, note);
  const styles = useDynamicStyleSheet(sheet);
  const [showsReaders, setShowsReaders] = useState(false);
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.page}>
      <NoteStatusBanner flagType={flagType} />
      <View style={styles.note}>
        <View style={styles.head}>
          <NoteAuthor author={author} createTimestamp={createTimestamp} />
          <ReaderCount readerCount={noteReaders?.length} onPress={() => setShowsReaders(!showsReaders)} />
        </View>
        <NoteText body={body} />
      </View>
      {noteActions?.map((noteAction) => (
        <NoteAction key={noteAction.id} noteAction={noteAction} />
      ))}
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { backgroundColor: colors.surface },
    note: { gap: 12, padding: 16 },
    head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 12 },
  });
