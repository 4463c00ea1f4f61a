/*
 * Lays out the conversation about one work order: the posts scroll above a foot that changes with
 * the selection. The foot holds the comment field of the selected post, the text of a comment
 * whose post is gone, or a button for a new post. Which one it is follows from `selectedId`, the
 * begun draft and the current notes, and is worked out on each render.
 */
import { type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { takeLostFocus } from "../../../components/focus";
import { type AppTheme, ROWS_COLUMN, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { CommentComposer } from "../../../logbook/writing/CommentComposer";
import { getCommentKey, useBegunDraft } from "../../../logbook/writing/drafts";
import { UnpostedComment } from "../../../logbook/writing/UnpostedComment";
import { getUnreadPosts } from "../../components/posts";
import type { WorkOrderInstancePostsContainerQuery } from "./__generated__/WorkOrderInstancePostsContainerQuery.graphql";
import { Post } from "./Post";
import { useConversationScroll } from "./useConversationScroll";
import { useReadPosts } from "./useReadPosts";

type WorkOrder = NonNullable<WorkOrderInstancePostsContainerQuery["response"]["workOrderInstances"]>[number];

interface Props {
  /** Newest first. */
  readonly notes: NonNullable<WorkOrder["notes"]>;
  /** Stands where a new post begins. It makes room while somebody writes. */
  readonly notice: ReactNode;
  readonly personId: string;
  readonly onCreatePost: () => void;
}

/** The posts of a work order with the newest at the bottom, and a field for a new one below. */
export const WorkOrderPosts = ({ notes, notice, personId, onCreatePost }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The hook reads this list once, when the component mounts, so the notes must be loaded by then.
  // Later changes to the list are not recorded.
  useReadPosts(
    getUnreadPosts(notes, personId).map(({ id }) => id),
    personId,
  );

  // Set by a press on a card and cleared on posting, canceling or closing. It is kept when its
  // note disappears, because an id without a note is how a removal is noticed.
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // Selects the post with an unfinished comment, or one that could not be saved.
  const begun = useBegunDraft(notes.map(({ id }) => getCommentKey(id, personId)));
  // A pressed post wins over one with a draft: with "b" pressed and a draft on "a", "b" is
  // selected. A post found through its draft opens the field too, but `takesFocus` is then false,
  // as nobody has pressed anything.
  const selected =
    notes.find(({ id }) => id === selectedId) ??
    notes.find(({ id }) => getCommentKey(id, personId) === begun);

  // With "drip" selected and only "smoke" left, this is "drip", and the foot shows the unposted
  // text. With nothing selected it is null. The foot checks it before `selected`, so a draft on
  // another post cannot hide the removed one.
  const removedId = notes.some(({ id }) => id === selectedId) ? null : selectedId;

  // `answered` is attached to the selected card alone, and a change of the id makes the hook bring
  // that card into sight.
  const { view, answered, props, showEnd } = useConversationScroll(selected?.id);
  const createPost = () => {
    // Scrolls to the end, where the new post will appear.
    showEnd();
    onCreatePost();
  };
  return (
    <View style={styles.view}>
      <ScrollView
        {...props}
        ref={view}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        contentContainerStyle={styles.content}
      >
        <View role="list" style={styles.posts}>
          {notes.toReversed().map((note) => (
            <Post
              key={note.id}
              ref={note === selected ? answered : null}
              note={note}
              isSelected={note === selected}
              onSelect={() => setSelectedId(note.id)}
            />
          ))}
        </View>
      </ScrollView>
      <View style={styles.foot}>
        {!removedId && !selected && notice}
        <View style={styles.writing}>
          {removedId ? (
            <>
              <Text>{t("This logbook entry has been removed on a different device.")}</Text>
              <UnpostedComment noteId={removedId} />
              <View style={styles.start}>
                <Button onPress={() => setSelectedId(null)}>{t("Close")}</Button>
              </View>
            </>
          ) : selected ? (
            <CommentComposer
              noteId={selected.id}
              flagType={selected.flagType}
              takesFocus={selected.id === selectedId}
              onPost={() => setSelectedId(null)}
              onCancel={() => setSelectedId(null)}
            />
          ) : (
            <View style={styles.start}>
              <Button ref={takeLostFocus} asLink onPress={createPost}>
                {t("New thread")}
              </Button>
            </View>
          )}
        </View>
      </View>
    </View>
  );
};

/** Room for a comment and the post above it. */
const LEAST_HEIGHT = 320;

/**
 * `content` fills at least the height of the scroll view and packs its rows at the end, so a few
 * posts stand right above the foot and not at the top.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // Where a keyboard leaves less, the frame around it scrolls.
    view: { flexGrow: 1, flexBasis: LEAST_HEIGHT },
    fill: { flex: 1 },
    content: { flexGrow: 1, justifyContent: "flex-end" },
    posts: { ...ROWS_COLUMN, gap: 16, padding: 16 },
    writing: { ...ROWS_COLUMN, paddingHorizontal: 16, paddingVertical: 8 },
    foot: {
      borderTopWidth: 1,
      borderTopColor: colors.divider,
      backgroundColor: colors.surface,
    },
    start: { flexDirection: "row" },
  });
