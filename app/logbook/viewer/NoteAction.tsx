import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { NoteAttachment } from "../notes/NoteAttachment";
import { type AuthorLook, NoteAuthor } from "../notes/NoteAuthor";
import { ActionFlag } from "../notes/NoteIcons";
import { NoteText } from "../notes/NoteText";
import type { NoteAction_noteAction$key } from "./__generated__/NoteAction_noteAction.graphql";

const fragment = graphql`
  fragment NoteAction_noteAction on NoteAction {
    body
    createTimestamp
    flagType
    author {
      ...NoteAuthor_author @relay(mask: false)
    }
    attachment {
      ...NoteAttachment_attachment @relay(mask: false)
    }
  }
`;

interface Props extends AuthorLook {
  readonly noteAction: NoteAction_noteAction$key;
  readonly hasWidePicture?: boolean;
}

/** A comment on a note, which may also have flagged or resolved it. */
export const NoteAction = ({ noteAction, hasWidePicture, ...look }: Props) => {
  const { body, createTimestamp, flagType, author, attachment } = useFragment(fragment, noteAction);
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.comment}>
      <View style={styles.head}>
        <NoteAuthor {...look} author={author} createTimestamp={createTimestamp} />
        <ActionFlag flagType={flagType} />
      </View>
      <NoteAttachment attachment={attachment} isWide={hasWidePicture} />
      <NoteText body={body} />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    comment: {
      gap: 8,
      padding: 16,
      borderTopWidth: 1,
      borderTopColor: colors.divider,
      backgroundColor: colors.surface,
    },
    head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 12 },
  });
