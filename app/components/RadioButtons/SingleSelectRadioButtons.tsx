import { type ReactElement, useState } from "react";
import { SectionList, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { moveAmongRadios } from "../focus";
import { showChosen } from "../showChosen";
import { Text } from "../Text";
import { useAppTheme } from "../theme";
import { RadioButton, type RadioLook, type RadioOption, type RadioValue } from "./RadioButton";

export interface RadioSection<Value extends RadioValue> {
  readonly title?: string;
  readonly data: readonly RadioOption<Value>[];
}

interface Props<Value extends RadioValue> extends RadioLook {
  readonly data?: readonly RadioOption<Value>[];
  /** Instead of `data`, for options under titles. */
  readonly sections?: readonly RadioSection<Value>[];
  readonly value: Value | null | undefined;
  readonly onValueChange: (value: Value) => void;
  /** Called when somebody presses the option that is chosen already. */
  readonly onSelectAgain?: () => void;
  readonly accessibilityLabel: string;
  /** Drawn above the options and below them. */
  readonly header?: string | ReactElement;
  readonly footer?: ReactElement;
  /** Drawn when there are no options. */
  readonly emptyState?: ReactElement;
  readonly scrollEnabled?: boolean;
  /** The style of the scrolling content. */
  readonly style?: StyleProp<ViewStyle>;
}

interface Scrollable {
  getScrollableNode(): unknown;
}

const openAtChosen = (list: Scrollable | null): void => showChosen(list?.getScrollableNode());

/** Enough rows to fill the tallest screen. */
const ROWS_AT_FIRST = 16;

/**
 * A choice of one among many options, also under titles. It scrolls, and draws only the rows that are near the screen. What is
 * chosen is in sight when it opens.
 */
export const SingleSelectRadioButtons = <Value extends RadioValue>({
  data = [],
  sections = [{ data }],
  value,
  onValueChange,
  onSelectAgain,
  accessibilityLabel,
  header,
  footer,
  emptyState,
  scrollEnabled,
  style,
  ...look
}: Props<Value>) => {
  const { colors } = useAppTheme();
  const [chosenAt] = useState(() =>
    sections.flatMap((section) => section.data).findIndex((option) => option.value === value),
  );
  return (
    <SectionList
      ref={openAtChosen}
      role="radiogroup"
      onKeyDown={moveAmongRadios}
      aria-label={accessibilityLabel}
      sections={sections.filter((section) => section.data.length > 0)}
      keyExtractor={(option) => String(option.value)}
      renderSectionHeader={({ section: { title } }) =>
        title === undefined ? null : (
          <Text variant="subtitle1" style={[styles.title, { backgroundColor: colors.background }]}>
            {title}
          </Text>
        )
      }
      renderItem={({ item }) => (
        <RadioButton
          {...look}
          option={item}
          isSelected={item.value === value}
          onSelect={onValueChange}
          onSelectAgain={onSelectAgain}
        />
      )}
      extraData={value}
      ListHeaderComponent={
        typeof header === "string" ? (
          <Text variant="subtitle1" style={styles.header}>
            {header}
          </Text>
        ) : (
          header
        )
      }
      ListFooterComponent={footer}
      ListEmptyComponent={emptyState}
      initialNumToRender={chosenAt + ROWS_AT_FIRST}
      keyboardShouldPersistTaps="handled"
      scrollEnabled={scrollEnabled}
      style={styles.list}
      contentContainerStyle={[styles.content, style]}
    />
  );
};

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
  header: { padding: 16 },
  title: { paddingHorizontal: 16, paddingVertical: 8 },
});
