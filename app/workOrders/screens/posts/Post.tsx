/*
 * Draws one post as a card: the author, text and attachment, then the counts of comments and
 * views, the comments themselves, and a button to add one. The data comes through a Relay
 * fragment, so a query has to spread `Post_note` and pass the note on as a reference. The card
 * keeps no state: its parent says whether it is selected, and the button only reports back through
 * `onSelect`.
 */
import type { Ref } from "react";
import { StyleSheet, View, type ViewInstance } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Divider, IconButton, Text } from "../../../components";
import { Earmark } from "../../../components/Earmark";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { fromSeconds } from "../../../core/time";
import { formatDayAndTime } from "../../../core/time/dayAndTime";
import { t } from "../../../core/translator";
import { NoteAttachment } from "../../../logbook/notes/NoteAttachment";
import { NoteAuthor } from "../../../logbook/notes/NoteAuthor";
import { getFlag } from "../../../logbook/notes/NoteIcons";
import { NoteText } from "../../../logbook/notes/NoteText";
import { NoteAction } from "../../../logbook/viewer/NoteAction";
import type { Post_note$key } from "./__generated__/Post_note.graphql";
import { PostViews } from "./PostViews";

/**
 * With `mask: false` the fields of the author and the attachment are readable here and are handed
 * on as plain objects. The comments and `PostViews_note` stay masked, so those components receive
 * references.
 */
const fragment = graphql`
  fragment Post_note on Note {
    body
    createTimestamp
    flagType
    author {
      ...NoteAuthor_author @relay(mask: false)
    }
    attachment {
      ...NoteAttachment_attachment @relay(mask: false)
    }
    noteActions {
      id
      ...NoteAction_noteAction
    }
    ...PostViews_note
  }
`;

/** Such as "Feb 3, 2024 at 1:05 PM". */
const formatPostTime = (seconds: number): string => formatDayAndTime(fromSeconds(seconds), "MMM D, YYYY");

interface Props {
  /**
   * Lands on the outer view, which `useConversationScroll` measures. That hook takes the parent of
   * this view for the list and its last child for the end, so a card must stay a direct child of
   * the list.
   */
  readonly ref?: Ref<ViewInstance>;
  readonly note: Post_note$key;
  /** Somebody is writing a comment on this post. */
  readonly isSelected: boolean;
  readonly onSelect: () => void;
}

/** A post about a work order, with its comments. */
export const Post = ({ ref, note, isSelected, onSelect }: Props) => {
  const data = useFragment(fragment, note);
  const { body, createTimestamp, flagType, author, attachment, noteActions } = data;
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const flag = getFlag(flagType);
  // Null when the flag is null, which leaves the border transparent. Later styles win, so on a
  // selected post the primary color replaces the flag color, and the earmark is hidden as well.
  const flagColor = flag && colors[flag.color];
  return (
    <View
      ref={ref}
      role="listitem"
      style={[
        styles.card,
        flagType === "FLAGGED" && styles.flagged,
        flagColor !== null && { borderColor: flagColor },
        isSelected && styles.selected,
      ]}
    >
      <View style={styles.part}>
        <View style={flag && styles.besideMark}>
          <NoteAuthor author={author} createTimestamp={createTimestamp} formatTime={formatPostTime} />
        </View>
        <NoteText body={body} />
        <NoteAttachment attachment={attachment} isWide />
      </View>
      <Divider />
      <View style={styles.counts}>
        <Text variant="body2">
          {t({ one: "1 comment", other: "%{count} comments" }, { count: noteActions?.length ?? 0 })}
        </Text>
        <PostViews note={data} />
      </View>
      {noteActions?.map((noteAction) => (
        <NoteAction
          key={noteAction.id}
          noteAction={noteAction}
          hasWidePicture
          avatarSize={32}
          formatTime={formatPostTime}
        />
      ))}
      <Divider />
      <View style={styles.end}>
        <IconButton
          iconName="plus-circle"
          size={layoutMetrics.icon.lg}
          color={colors.primary}
          accessibilityLabel={t("Add comment button")}
          onPress={onSelect}
        />
      </View>
      {flag && flagColor && !isSelected && (
        <Earmark
          backgroundColor={flagColor}
          iconColor={colors.background}
          iconName={flag.icon}
          accessibilityLabel={flag.text}
        />
      )}
    </View>
  );
};

/**
 * The border is 2 wide even while transparent, so a flag or a selection changes its color without
 * moving the content. `besideMark` depends on the flag alone: the author keeps the same width when
 * selecting the post hides the earmark.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      overflow: "hidden",
      borderWidth: 2,
      borderColor: "transparent",
      borderRadius: layoutMetrics.borderRadius.lg,
      backgroundColor: colors.gray100,
    },
    flagged: { backgroundColor: colors.background },
    selected: { borderColor: colors.primary },
    part: { gap: 12, padding: 16 },
    besideMark: { marginRight: 48 },
    counts: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      gap: 16,
      paddingHorizontal: 16,
    },
    end: { alignItems: "flex-end", padding: 4 },
  });
