import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Button } from "../../components";
import { Overlay } from "../../components/Overlay";
import { t } from "../../core/translator";
import { useLeaving } from "../../router";
import type { ReadableNote } from "../notes/mayRead";
import { AdditionalButtons, type Additions } from "./AdditionalButtons";
import { MentionInput } from "./MentionInput";
import { PendingAttachment } from "./PendingAttachment";

/** A text that somebody is writing, with its buttons. */
export interface Entry {
  /** The text as it is stored, with ids for mentions. */
  readonly body: string;
  readonly onChangeBody: (body: string) => void;
  /** The note that the text belongs to, where not everybody may read that. "@" then offers only those who may. */
  readonly note?: ReadableNote;
  readonly readOnly?: boolean;
  /** Buttons for a photo or film and a flag, where these are possible. */
  readonly additions?: Additions;
  /** Drawn below the text. */
  readonly children?: ReactNode;
  readonly postText?: string;
  readonly canPost: boolean;
  readonly isPosting: boolean;
  readonly onPost: () => void;
}

interface Props extends Entry {
  readonly label: string;
  readonly placeholder?: string;
  readonly takesFocus?: boolean;
  /** The field is empty as soon as the text is posted, and the next one can be written before it is saved. */
  readonly takesNext?: boolean;
  readonly onCancel?: () => void;
  /** Style of the box around the text. */
  readonly inputStyle?: StyleProp<ViewStyle>;
}

/** A text field with its attachment, and the buttons below. */
export const NotePoster = ({
  label,
  placeholder,
  takesFocus,
  takesNext = false,
  body,
  onChangeBody,
  note,
  readOnly = false,
  additions,
  children,
  postText = t("Post"),
  canPost,
  isPosting,
  onPost,
  onCancel,
  inputStyle,
}: Props) => {
  const cancel = useLeaving(onCancel);
  const isLocked = isPosting && !takesNext;
  return (
    <View style={styles.poster}>
      <View style={styles.field}>
        <MentionInput
          label={label}
          placeholder={placeholder}
          takesFocus={takesFocus && !readOnly}
          value={body}
          onChangeText={onChangeBody}
          note={note}
          readOnly={readOnly || isLocked}
          style={inputStyle}
        />
        {readOnly && <Overlay muted />}
      </View>
      {additions && <PendingAttachment {...additions.media} isPosting={isLocked} />}
      {children}
      <View style={styles.buttons}>
        {additions && <AdditionalButtons {...additions} isPosting={isLocked} />}
        <View style={styles.end}>
          {cancel && (
            <Button asLink onPress={cancel}>
              {t("Cancel")}
            </Button>
          )}
          <Button loading={isPosting} disabled={isPosting || readOnly || !canPost} onPress={onPost}>
            {postText}
          </Button>
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  poster: { flexShrink: 1, gap: 10 },
  field: { flexShrink: 1, minHeight: 56 },
  buttons: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 8,
  },
  end: { flexDirection: "row", gap: 8, marginLeft: "auto" },
});
