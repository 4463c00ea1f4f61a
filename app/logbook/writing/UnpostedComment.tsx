import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Text } from "../../components";
import { t } from "../../core/translator";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { NoteText } from "../notes/NoteText";
import { getCommentKey, useDraft } from "./drafts";

/** What the signed-in person was writing when the note was removed, to be copied. Nothing if they had not begun. */
export const UnpostedComment = ({ noteId }: { readonly noteId: string }) => {
  const personId = useSelector(selectAuthedPersonId);
  const { body } = useDraft(getCommentKey(noteId, personId ?? ""));
  return (
    body.trim() !== "" && (
      <View style={styles.comment}>
        <Text variant="caption">{t("What you wrote has not been saved.")}</Text>
        <NoteText body={body} />
      </View>
    )
  );
};

const styles = StyleSheet.create({ comment: { gap: 4, paddingVertical: 12 } });
