import { StyleSheet, View } from "react-native";
import { useStore } from "react-redux";
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { Touchable, usePromisePortal } from "../../components";
import { HeardText } from "../../components/Text";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../components/theme";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { NoteViewerModal } from "../viewer/NoteViewerModal";
import type { AppendedNotes_note$data } from "./__generated__/AppendedNotes_note.graphql";
import { mayRead } from "./mayRead";
import { NoteAttachment } from "./NoteAttachment";
import { NoteAuthor } from "./NoteAuthor";
import { CommentCount, ReaderCount } from "./NoteIcons";
import { NoteStatusBanner } from "./NoteStatusBanner";
import { NoteText } from "./NoteText";
import { RestrictedAccessModal } from "./RestrictedAccessModal";

graphql`
  fragment AppendedNotes_note on Note {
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
    noteReaders {
      id
    }
    noteActions {
      id
    }
  }
`;

type Note = Omit<AppendedNotes_note$data, " $fragmentType">;

interface Props {
  /** Needs the fields of the fragment above, spread unmasked. */
  readonly notes: readonly (Note | null | undefined)[] | null | undefined;
}

/** The notes on an item or list, shown below it. */
export const AppendedNotes = ({ notes }: Props) =>
  Boolean(notes?.length) && (
    <View style={NOTES}>{notes?.map((note) => note && <AppendedNote key={note.id} note={note} />)}</View>
  );

const NOTES = { gap: 8, paddingTop: 4, paddingBottom: 8 };

const AppendedNote = ({ note }: { readonly note: Note }) => {
  const { body, createTimestamp, flagType, author, attachment, noteReaders, noteActions } = note;
  const styles = useDynamicStyleSheet(sheet);
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  const store = useStore<State>();

  const open = () => {
    // Read from the store, since this press may just have signed somebody in.
    if (mayRead(selectAuthedPerson(store.getState()), note)) showPortal(NoteViewerModal, { noteId: note.id });
    else showPortal(RestrictedAccessModal);
  };
  return (
    <View style={styles.card}>
      <NoteStatusBanner flagType={flagType} />
      <Touchable onPress={() => ifAuthedPersonDo(open)} style={styles.note}>
        <View style={styles.head}>
          <NoteAuthor author={author} createTimestamp={createTimestamp} />
          <View style={styles.counts}>
            <ReaderCount readerCount={noteReaders?.length} />
            <CommentCount count={noteActions?.length ?? 0} />
          </View>
        </View>
        <NoteText body={body} />
        <HeardText>{t("View appended logbook note")}</HeardText>
      </Touchable>
      {attachment && (
        <View style={styles.attachment}>
          <NoteAttachment attachment={attachment} />
        </View>
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      overflow: "hidden",
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.yellow50,
    },
    note: { minHeight: 80, gap: 8, paddingHorizontal: 12, paddingVertical: 8, ...FOCUS_RING_INSIDE },
    head: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 16 },
    counts: { flexDirection: "row", gap: 12, marginLeft: "auto" },
    attachment: { paddingBottom: 12 },
  });
