/*
 * Lets people type a text answer, or read it where the list is read-only. While someone types,
 * each change goes to `unsavedAnswers` under the item result's id, and the field shows that text
 * in preference to the saved one. Leaving the field, closing the keyboard or removing the row then
 * calls `saveKept`, which is the way from the kept text to `commit`. Both variants share one
 * frame, which also offers to open a web address.
 */
import { type ReactNode, useEffect, useState } from "react";
import { Keyboard, TextInput, View } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { IconButton, Text, Touchable, usePromisePortal } from "../../../components";
import {
  type AppTheme,
  layoutMetrics,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components/theme";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { links } from "../../../platform/links";
import {
  forgetAnswer,
  giveUpAnswer,
  keepAnswer,
  saveKept,
  useUnsavedAnswer,
} from "../../saving/unsavedAnswers";
import { OpenEndedResponseDrawer } from "./OpenEndedResponseDrawer";
import type { ItemControlProps } from "./types";

graphql`
  fragment OpenEnded_itemResult on ItemResult {
    id
    completionTimestamp
    resultText
    itemTemplate {
      type
    }
  }
`;

/** Answers with text. In a read-only list a long answer can be opened to read all of it. */
export const OpenEnded = (props: ItemControlProps) => {
  const { itemResult, isReadOnly, promptText } = props;
  const { showPortal } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const text = itemResult.resultText ?? "";
  // When a list becomes read-only, this swap unmounts the input, and its cleanup saves what was
  // still kept.
  if (!isReadOnly) return <OpenEndedInput {...props} />;
  return (
    <Field text={text} isDisabled>
      <Touchable
        aria-label={`${promptText} ${text}`}
        disabled={!itemResult.completionTimestamp}
        onPress={() => showPortal(OpenEndedResponseDrawer, { prompt: promptText, text })}
        style={styles.readOnly}
      >
        <Text numberOfLines={checkIsMultiline(props) ? 3 : 1}>{text}</Text>
      </Touchable>
    </Field>
  );
};

/**
 * Decides between a long and a short answer: the height of the input, its placeholder and length
 * limit, and whether three lines or one are shown for reading.
 */
const checkIsMultiline = ({ itemTemplate }: ItemControlProps): boolean =>
  itemTemplate.type === "FREE_RESPONSE";

/**
 * In characters, for the single-line input only; a free response has no limit.
 */
const LONGEST_SHORT_ENTRY = 75;

/**
 * The text is saved when the field is left. Until then it is kept in `unsavedAnswers`, so that it is not lost when the
 * row scrolls away or the page ends.
 */
const OpenEndedInput = (props: ItemControlProps) => {
  const { itemResult, promptText, isSaving, commit } = props;
  const { id } = itemResult;
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const { isAuthed, ensureLoginAsync } = useAuth();
  const [isFocused, setIsFocused] = useState(false);
  const saved = itemResult.resultText ?? "";
  // An unsaved empty string wins over the saved text, so a field that has just been cleared stays
  // empty.
  const shown = useUnsavedAnswer(id)?.changes.resultText ?? saved;
  const isMultiline = checkIsMultiline(props);

  useEffect(() => {
    // On devices the keyboard can be closed while the field keeps its focus.
    const subscription = Keyboard.addListener("keyboardDidHide", () => saveKept(id));
    // Runs with the old id when the component gets another item, so the text is saved for the item
    // it was typed in.
    return () => {
      subscription.remove();
      saveKept(id);
    };
  }, [id]);

  const change = (text: string) => {
    // Back at the saved text there is nothing to save: with "abc" saved, typing "abcd" keeps an
    // answer and deleting the "d" forgets it again.
    if (text === saved) forgetAnswer(id);
    else
      keepAnswer(id, { resultText: text }, () =>
        commit({ resultText: text }, { onAuditCancelled: () => giveUpAnswer(id) }),
      );
  };
  return (
    <Field text={shown} isFocused={isFocused}>
      <View
        // Asks for the sign-in at a press and not at the focus, which also returns by itself when a pop-up closes.
        onStartShouldSetResponderCapture={() => !isAuthed}
        onResponderRelease={() => void ensureLoginAsync()}
        style={styles.inputArea}
      >
        <TextInput
          aria-label={promptText}
          aria-busy={isSaving}
          value={shown}
          readOnly={!isAuthed}
          multiline={isMultiline}
          maxLength={isMultiline ? undefined : LONGEST_SHORT_ENTRY}
          autoCorrect={false}
          placeholder={isMultiline ? t("Free Response...") : t("Short Answer...")}
          placeholderTextColor={colors.placeholder}
          onFocus={() => setIsFocused(true)}
          onKeyPress={({ nativeEvent: { key } }) => {
            // Keys that type something have a one-character name, unlike "Tab" or "Backspace", so
            // moving through the fields by keyboard doesn't ask for the sign-in.
            if (key === "Enter" || key.length === 1) void ensureLoginAsync();
          }}
          onChangeText={change}
          onBlur={() => {
            setIsFocused(false);
            // Closing the keyboard may have called this already for the same text, so `saveKept`
            // has to cope with repeated calls.
            saveKept(id);
          }}
          style={[styles.input, isMultiline && styles.multiline]}
        />
      </View>
    </Field>
  );
};

interface FieldProps {
  /**
   * Decides on the coloured border as well as on the button for opening a link.
   */
  readonly text: string;
  readonly isDisabled?: boolean;
  readonly isFocused?: boolean;
  readonly children: ReactNode;
}

/**
 * The whole text has to be one http or https address in lower-case scheme and without spaces. A
 * sentence that merely contains an address gets no button.
 */
const WEB_ADDRESS = /^https?:\/\/\S+$/;

/** The frame of a text. An address in it can be opened. */
const Field = ({ text, isDisabled = false, isFocused = false, children }: FieldProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  // A failure is logged here, so the `void` call at the button leaves no unhandled rejection.
  const open = () => links.open(text).catch((error: unknown) => logLists.error("LINK_NOT_OPENED", error));
  // Later styles win: an answered field that is disabled has the divider colour as its border, not
  // the primary one.
  return (
    <View
      style={[
        styles.field,
        text !== "" && styles.answered,
        isDisabled && styles.disabled,
        isFocused && styles.focused,
      ]}
    >
      {children}
      {WEB_ADDRESS.test(text) && (
        <IconButton
          iconName="open-in-new"
          size={24}
          color={colors.primary}
          accessibilityLabel={t("Open link")}
          onPress={() => void open()}
        />
      )}
    </View>
  );
};

/**
 * `field` has a border of 1 above and below, so `input` takes `touchTarget - 2` as its least
 * height to fit inside the frame.
 */
const sheet = ({ colors }: AppTheme) =>
  ({
    field: {
      alignSelf: "stretch",
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    answered: { borderColor: colors.primary },
    disabled: { borderColor: colors.divider, backgroundColor: colors.gray100 },
    focused: { borderColor: colors.primary, boxShadow: `0 0 0 1px ${colors.primary}` },
    inputArea: { flex: 1, minWidth: 0 },
    input: {
      ...typography.body1,
      minHeight: layoutMetrics.touchTarget - 2,
      paddingHorizontal: 16,
      paddingVertical: 10,
      // The frame around the field shows the focus instead.
      outlineWidth: 0,
      color: colors.text,
    },
    multiline: { height: 80, textAlignVertical: "top" },
    readOnly: {
      flex: 1,
      minWidth: 0,
      minHeight: 46,
      justifyContent: "center",
      paddingHorizontal: 16,
      paddingVertical: 10,
    },
  }) as const;
