/*
 * Draws the form in which a note's text is written, as a drawer on mobile and as a modal
 * otherwise. The draft is not kept here: the body comes in as a prop and changes go out through
 * onChangeBody, so the caller also decides whether something is unsaved. EntryModal adds the line
 * about readers before the caller's children and hands both layouts the same props. The tablet
 * layout leaves the entry to NotePoster, while the mobile one builds field, additions and footer
 * button itself, so a new property of an entry needs care on both paths.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, type PopupProps, Text, useDimensions } from "../../components";
import { Drawer } from "../../components/Drawer";
import { Modal } from "../../components/Modal";
import { Overlay } from "../../components/Overlay";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { type AppTheme, RAISED, useDynamicStyleSheet } from "../../components/theme";
import { useUnsaved } from "../../components/useUnsaved";
import { getDelimitedList } from "../../core/text/text";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";
import { useEmployees } from "../../people/EmployeesContext";
import { AdditionalButtons } from "./AdditionalButtons";
import { MentionInput } from "./MentionInput";
import { findOffers } from "./MentionSuggestions";
import { type Entry, NotePoster } from "./NotePoster";
import { PendingAttachment } from "./PendingAttachment";

interface Frame extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
}

interface Props extends Frame, Entry {
  /** There is a text or photo that would be lost. */
  readonly isUnsaved: boolean;
}

/** Where the text of a note is written. */
export const EntryModal = ({ isUnsaved, children, ...props }: Props) => {
  const { isMobile } = useDimensions();
  useUnsaved(isUnsaved, (mayDrop) =>
    mayDrop({
      title: t("Discard this note?"),
      text: t("What you wrote has not been saved."),
      cancelText: t("Keep writing"),
    }),
  );
  // These are two component types, so React mounts the content anew if isMobile changes while the
  // form is open. The text survives that because the caller holds it.
  const Layout = isMobile ? AddNoteModalMobile : AddNoteModalTablet;
  return (
    <Layout {...props}>
      <Readers note={props.note} />
      {children}
    </Layout>
  );
};

/** Names whoever reads the note, since people also write to cooks, who can't read the logbook. */
const Readers = ({ note }: Pick<Entry, "note">) => {
  const people = useEmployees();
  const readers = findOffers(people, "", note);
  // Counts are enough here, since findOffers only filters the list: with 5 employees and 3 readers
  // the names are shown, with 5 of 5 this sentence. While the employees are still null there are 0
  // readers against undefined, so a restricted note is not called readable by everybody.
  if (!note || readers.length === people?.length)
    return <Text variant="body2">{t("Everybody here can read this.")}</Text>;
  // Reached with a note that nobody in the list may read, or before the employees are there. A
  // sentence without names would make no sense.
  if (readers.length === 0) return null;
  return (
    <Text variant="body2" numberOfLines={2}>
      {t("Only these people can read this: %{names}", { names: getDelimitedList(readers.map(getFullName)) })}
    </Text>
  );
};

/**
 * The modal is visible for as long as this is mounted; only the hook gets to know about open. In
 * the drawer for mobile, open sets the visibility directly.
 */
const AddNoteModalTablet = ({ title, open, requestClose, cancel, ...entry }: Frame & Entry) => {
  useEndWhenClosed({ open, cancel });
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={title} />
      <View style={CONTENT}>
        <NotePoster
          {...entry}
          label={t("Note")}
          placeholder={getPlaceholder()}
          takesFocus
          inputStyle={FIELD}
          onCancel={requestClose}
        />
      </View>
    </Modal>
  );
};

const AddNoteModalMobile = ({ title, open, requestClose, cancel, ...entry }: Frame & Entry) => {
  return (
    <Drawer visible={open} onClose={cancel} width="100%">
      <Drawer.Header title={title} onClose={requestClose} />
      <Divider />
      <Page {...entry} />
    </Drawer>
  );
};

/**
 * The text is locked while posting, so that it can't drift from what is being sent. The button
 * needs all three: not posting, not read-only, and canPost.
 */
const Page = ({
  body,
  onChangeBody,
  note,
  readOnly = false,
  additions,
  children,
  postText,
  canPost,
  isPosting,
  onPost,
}: Entry) => {
  const styles = useDynamicStyleSheet(sheet);
  // Height of the space above the footer button, undefined until the first layout, so the field
  // starts without a limit. If a keyboard reduces the space from 600 to 350, onLayout reports 350
  // and a longer text scrolls inside the field.
  const [room, setRoom] = useState<number>();
  return (
    <>
      <View onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)} style={styles.room}>
        <Drawer.Content>
          <MentionInput
            label={t("Note")}
            placeholder={getPlaceholder()}
            takesFocus={!readOnly}
            value={body}
            onChangeText={onChangeBody}
            note={note}
            readOnly={readOnly || isPosting}
            // Leaves room above the on-screen keyboard, also for the people offered below the text.
            style={[styles.field, { maxHeight: room }]}
          />
          {additions && (
            <View style={styles.card}>
              <AdditionalButtons {...additions} isPosting={isPosting} flagLabel={t("Toggle flag")} />
            </View>
          )}
          {additions && <PendingAttachment {...additions.media} isPosting={isPosting} />}
          {children}
          {readOnly && <Overlay muted />}
        </Drawer.Content>
      </View>
      <Drawer.FooterButton
        text={postText ?? t("Post")}
        loading={isPosting}
        disabled={isPosting || readOnly || !canPost}
        onPress={onPost}
      />
    </>
  );
};

/**
 * A function, so that the text is translated when the form is drawn and not once when the module
 * loads.
 */
const getPlaceholder = (): string => t("Record your entry here.");

/** The text shrinks above an on-screen keyboard, so that the buttons below it stay visible. */
const CONTENT = { flexShrink: 1, paddingHorizontal: 24, paddingVertical: 16 };
/**
 * 300 is the height with enough space. React Native doesn't shrink views by default, so flexShrink
 * is needed for the field to give way.
 */
const FIELD = { height: 300, flexShrink: 1 };

/**
 * MentionInput applies the given style last, so the transparent border here also replaces its
 * focus color. The negative margin extends the field by 16 at the top and the sides but not
 * towards the card below.
 */
const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    room: { flex: 1 },
    field: {
      flexGrow: 1,
      flexShrink: 0,
      minHeight: 160,
      margin: -16,
      marginBottom: 0,
      borderColor: "transparent",
    },
    card: {
      alignSelf: "center",
      paddingHorizontal: 16,
      borderRadius: 50,
      backgroundColor: dark ? colors.gray100 : colors.surface,
      ...RAISED,
      boxShadow: "0 2px 8px #00000040",
    },
  });
