/*
 * Finds the people who can be mentioned in a note and lists them below the text field. The focus
 * stays in the field, so the field handles arrows and Enter and passes the index of the chosen row
 * down. The list reports back through onSelect when a row is pressed and through close when
 * closing is requested. Row ids are built from the list's id and the index, which lets the field
 * name the chosen row to screen readers. EntryModal uses the same filter to tell who can read a
 * note.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { ScrollView, type ScrollViewInstance, type ScrollViewProps, StyleSheet } from "react-native";
import { Text, Touchable } from "../../components";
import { KEEPS_FOCUS } from "../../components/focus";
import { HeardText } from "../../components/Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../components/theme";
import { matchesSearch } from "../../core/text/search";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";
import type { Employee } from "../../people/EmployeesContext";
import { onCloseRequest } from "../../platform/closeRequest";
import { mayRead, type ReadableNote } from "../notes/mayRead";

/** The people who may read the note and whose names contain the letters. */
export const findOffers = (
  people: readonly Employee[] | null,
  letters: string,
  note: ReadableNote | undefined,
): readonly Employee[] =>
  (people ?? []).filter(
    (person) => (!note || mayRead(person, note)) && matchesSearch(getFullName(person), letters),
  );

interface Props {
  /** Id of the list. Its rows have the same with "-" and their number. */
  readonly id: string;
  /**
   * The order counts: chosen and the ids of the rows are indexes into this list.
   */
  readonly people: readonly Employee[];
  /** Index of the person whom Enter chooses. */
  readonly chosen: number;
  readonly onSelect: (person: Employee) => void;
  readonly close: () => void;
}

/** Offers people to mention, while the text field keeps the focus. */
export const MentionSuggestions = ({ id, people, chosen, onSelect, close }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The field passes a new close function with each draw, and it depends on the current "@". The
  // effect event calls the latest one, while the effect below subscribes just once.
  const closeLatest = useEffectEvent(close);
  // What onCloseRequest returns becomes the cleanup of the effect, so it must stay the value of
  // this arrow function.
  useEffect(() => onCloseRequest(() => closeLatest()), []);
  const list = useRef<ScrollViewInstance>(null);
  // Scrolls so that the row before the chosen one is visible, too.
  useEffect(() => list.current?.scrollTo({ y: (chosen - 1) * ROW_HEIGHT, animated: false }), [chosen]);
  // Rows are left out of the tab order, as the field points to the chosen one instead. With
  // "handled", a tap reaches its row at once; by default the first tap would only close the
  // on-screen keyboard.
  return (
    <>
      <HeardText aria-live="polite">{t("People to mention: %{count}", { count: people.length })}</HeardText>
      <ScrollView
        ref={list}
        id={id}
        {...FOR_KEYBOARD}
        aria-label={t("People to mention")}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={styles.list}
      >
        {people.map((person, index) => (
          <Touchable
            key={person.id}
            id={`${id}-${index}`}
            role="option"
            aria-selected={index === chosen}
            tabIndex={-1}
            onPress={() => onSelect(person)}
            style={[styles.row, index === chosen && styles.chosen]}
          >
            <Text numberOfLines={1}>{getFullName(person)}</Text>
          </Touchable>
        ))}
      </ScrollView>
    </>
  );
};

/**
 * Rows need exactly this height, because the scroll position is calculated from it: with index 3
 * chosen, the list scrolls by 2 rows and row 2 is at the top.
 */
const ROW_HEIGHT = layoutMetrics.touchTarget;

/**
 * The cast keeps the compiler from checking these props against those of a ScrollView.
 */
const FOR_KEYBOARD = { ...KEEPS_FOCUS, role: "listbox" } as unknown as ScrollViewProps;

/**
 * The list shrinks far less readily than the text above it (1 against 1000) and keeps the height
 * of at least one row.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    list: {
      flexGrow: 0,
      flexShrink: 1,
      minHeight: ROW_HEIGHT,
      maxHeight: 150,
      margin: 8,
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    row: { height: ROW_HEIGHT, justifyContent: "center", paddingHorizontal: 12 },
    chosen: { backgroundColor: colors.gray100 },
  });
