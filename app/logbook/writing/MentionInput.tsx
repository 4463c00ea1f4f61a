import { useEffect, useId, useRef, useState } from "react";
import {
  type KeyDownEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextInputInstance,
  View,
  type ViewStyle,
} from "react-native";
import {
  type AppTheme,
  layoutMetrics,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../components/theme";
import { getId } from "../../core/globalId";
import { type Employee, useEmployees } from "../../people/EmployeesContext";
import { MarkedInput } from "../../platform/markedInput";
import type { ReadableNote } from "../notes/mayRead";
import { nameMentioned } from "../notes/mentions";
import { findOffers, MentionSuggestions } from "./MentionSuggestions";
import {
  type Edited,
  edit,
  findKeyword,
  mention,
  mentionedIn,
  readStored,
  textOf,
  toStored,
} from "./mentionText";

interface Props {
  readonly label: string;
  readonly placeholder?: string;
  /** The stored text, with mentions as "@[", a database id and "]". */
  readonly value: string;
  readonly onChangeText: (value: string) => void;
  /** The note that the text belongs to, where not everybody may read that. */
  readonly note?: ReadableNote;
  readonly readOnly?: boolean;
  /** Has the focus from the start. */
  readonly takesFocus?: boolean;
  /** Style of the box around the text, in which a longer one scrolls. */
  readonly style?: StyleProp<ViewStyle>;
}

/** The code of every key that an input method takes. */
const COMPOSED = 229;

const withBlankAt = (text: string, at: number): string => `${text.slice(0, at)} ${text.slice(at)}`;

/** A field for several lines. "@" offers people who may read it, and a mention is shown as a name. */
export const MentionInput = ({
  label,
  placeholder,
  value,
  onChangeText,
  note,
  readOnly = false,
  takesFocus = false,
  style,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const employees = useEmployees();
  const read = (stored: string) => readStored(stored, (id) => nameMentioned(id, employees));
  const parts = read(value);
  const [caret, setCaret] = useState(() => textOf(parts).length);
  const [isFocused, setIsFocused] = useState(false);
  /** Place of an "@" for which somebody has closed the offers. */
  const [closedAt, setClosedAt] = useState<number | null>(null);
  const [chosen, setChosen] = useState(0);
  /** Place behind the blank that was added after a mention, until something else is typed. */
  const [behindBlank, setBehindBlank] = useState<number | null>(null);
  const field = useRef<TextInputInstance>(null);
  useEffect(() => {
    if (takesFocus) field.current?.focus();
  }, [takesFocus]);

  /** Earlier texts of the field with their mentions, because the browser's Undo only restores the text. */
  const held = useRef(new Map<string, string>());
  const change = (edited: Edited) => {
    if (mentionedIn(edited.parts) !== mentionedIn(parts))
      for (const each of [parts, edited.parts]) held.current.set(textOf(each), toStored(each));
    setCaret(edited.caret);
    setChosen(0);
    if (!findKeyword(edited.parts, edited.caret)) setClosedAt(null);
    onChangeText(toStored(edited.parts));
  };
  const changeText = (text: string) => {
    setBehindBlank(null);
    // Ignores a blank that is typed right after the added one, out of habit.
    if (behindBlank !== null && text === withBlankAt(textOf(parts), behindBlank)) {
      setCaret(behindBlank);
      return;
    }
    const edited = edit(parts, text);
    const before = held.current.get(text);
    change(before === undefined ? edited : { ...edited, parts: read(before) });
  };

  const keyword = isFocused && !readOnly ? findKeyword(parts, caret) : null;
  const offers = keyword && keyword.start !== closedAt ? findOffers(employees, keyword.text, note) : [];
  const choose = ({ id }: Employee) => {
    const personId = getId(id);
    if (!keyword || !personId) return;
    const edited = mention(parts, keyword, { personId, text: nameMentioned(personId, employees) });
    change(edited);
    setBehindBlank(edited.caret);
  };
  const press = (event: KeyDownEvent) => {
    const { key } = event.nativeEvent;
    const { isComposing, keyCode } = event.nativeEvent as Partial<KeyboardEvent>;
    const offer = offers[chosen];
    // While a word is composed with an input method, Enter belongs to that. Safari tells of it by the code alone.
    if (!offer || isComposing || keyCode === COMPOSED) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[key];
    if (step) setChosen((chosen + step + offers.length) % offers.length);
    else if (key === "Enter") choose(offer);
    else return;
    event.preventDefault();
  };

  const listId = useId();
  const isOffering = offers.length > 0;
  return (
    <View style={[styles.box, isFocused && styles.focused, style]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        <MarkedInput
          ref={field}
          aria-label={label}
          {...(isOffering && {
            "aria-autocomplete": "list",
            "aria-controls": listId,
            "aria-activedescendant": `${listId}-${chosen}`,
          })}
          placeholder={placeholder}
          placeholderTextColor={colors.placeholder}
          readOnly={readOnly}
          parts={parts.map(({ text, personId }) => ({ text, isMarked: personId !== undefined }))}
          markColor={colors.primary}
          caret={caret}
          onChangeText={changeText}
          onCaretMove={setCaret}
          onKeyDown={press}
          onFocus={() => setIsFocused(true)}
          onBlur={() => setIsFocused(false)}
          style={styles.text}
        />
      </ScrollView>
      {isOffering && (
        <MentionSuggestions
          id={listId}
          people={offers}
          chosen={chosen}
          onSelect={choose}
          close={() => setClosedAt(keyword?.start ?? null)}
        />
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    box: {
      overflow: "hidden",
      borderWidth: 2,
      borderColor: colors.gray400,
      borderRadius: layoutMetrics.borderRadius.mini,
      backgroundColor: colors.surface,
    },
    focused: { borderColor: colors.primary },
    // The text shrinks before the offers below it do.
    scroll: { flexGrow: 1, flexShrink: 1000, minHeight: 48 },
    content: { flexGrow: 1 },
    text: { ...typography.body1, paddingVertical: 12, paddingHorizontal: 14, color: colors.text },
  });
