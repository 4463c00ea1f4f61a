import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { DialogBox } from "../../components/DialogBox";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { t } from "../../core/translator";
import { NoteLinkType } from "../../database/entities/notes";
import { ItemResultSummary } from "../notes/ItemResultSummary";
import { NoteAttachment } from "../notes/NoteAttachment";
import { NoteAuthor } from "../notes/NoteAuthor";
import { ReaderCount } from "../notes/NoteIcons";
import { NoteReaders } from "../notes/NoteReaders";
import { NoteStatusBanner } from "../notes/NoteStatusBanner";
import { NoteText } from "../notes/NoteText";
import { CommentComposer } from "../writing/CommentComposer";
import type { NoteListScreen_note$key } from "./__generated__/NoteListScreen_note.graphql";
import { NoteAction } from "./NoteAction";

const ITEM_LINKS: readonly unknown[] = [NoteLinkType.ItemResult, NoteLinkType.WorkOrderProperty];

const fragment = graphql`
  fragment NoteListScreen_note on Note @argumentDefinitions(isHere: { type: "Boolean!" }) {
    id
    body
    createTimestamp
    flagType
    author {
      ...NoteAuthor_author @relay(mask: false)
    }
    attachment {
      ...NoteAttachment_attachment @relay(mask: false)
    }
    linkId
    linkType @include(if: $isHere)
    itemResult {
      id
    }
    noteReaders {
      id
    }
    ...NoteReaders_note
    noteActions {
      id
      ...NoteAction_noteAction
    }
  }
`;

interface Props {
  readonly note: NoteListScreen_note$key;
  readonly isReadOnly?: boolean;
  /** Closes the dialog around it. */
  readonly onCancel?: () => void;
}

/** A note with its comments, and a field for a new one. */
export const NoteListScreen = ({ note, isReadOnly = false, onCancel }: Props) => {
  const data = useFragment(fragment, note);
  const { id, body, createTimestamp, flagType, author, attachment, noteReaders, noteActions } = data;
  // Uses the stored link when the item's list is no longer on the device.
  const itemResultId = data.itemResult?.id ?? (ITEM_LINKS.includes(data.linkType) ? data.linkId : null);
  const styles = useDynamicStyleSheet(sheet);
  const [showsReaders, setShowsReaders] = useState(false);
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.page}>
      <NoteStatusBanner flagType={flagType} />
      <View style={styles.part}>
        <View style={styles.head}>
          <NoteAuthor author={author} createTimestamp={createTimestamp} />
          <ReaderCount readerCount={noteReaders?.length} onPress={() => setShowsReaders(true)} />
        </View>
        <NoteText body={body} />
        <NoteAttachment attachment={attachment} />
        {itemResultId && <ItemResultSummary itemResultId={itemResultId} />}
      </View>
      {noteActions?.map((noteAction) => (
        <NoteAction key={noteAction.id} noteAction={noteAction} />
      ))}
      {!isReadOnly && (
        <View style={[styles.part, styles.composer]}>
          <CommentComposer noteId={id} note={data} flagType={flagType} onCancel={onCancel} />
        </View>
      )}
      {showsReaders && (
        <DialogBox title={t("Entry Readers")} close={() => setShowsReaders(false)}>
          <DialogBox.Content paddingHorizontal={8}>
            <NoteReaders note={data} />
          </DialogBox.Content>
        </DialogBox>
      )}
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { backgroundColor: colors.surface },
    part: { gap: 12, padding: 16 },
    head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 12 },
    composer: { borderTopWidth: 1, borderTopColor: colors.divider },
  });
