import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { layoutMetrics, useDimensions } from "../../../components/theme";
import { ListItemButton } from "../itemParts/ListItemButton";
import { ListItemButtonGroup } from "../itemParts/ListItemButtonGroup";
import type { ItemControlProps } from "./types";

graphql`
  fragment Rating_itemResult on ItemResult {
    resultDouble
    itemTemplate {
      type
      minValue
      maxValue
    }
  }
`;

/** Answers with a number from a scale. A second press on the number clears the answer. */
export const Rating = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const selected = itemResult.resultDouble;
  const { width } = useDimensions();
  return (
    <RatingButtonGroup
      // Drawn anew when the width changes, since the rows may get longer.
      key={width}
      type={itemTemplate.type}
      minValue={itemTemplate.minValue}
      maxValue={itemTemplate.maxValue}
      selected={selected}
      accessibilityLabel={promptText}
      aria-busy={isSaving}
      disabled={isReadOnly}
      onChange={(value) => commit({ resultDouble: value === selected ? null : value })}
    />
  );
};

type Bound = number | null | undefined;

const getMinMaxByType = (type: string | null | undefined, minValue: Bound, maxValue: Bound) => {
  if (type === "RATING_1_5") return { min: 1, max: 5 };
  if (type === "RATING_1_10") return { min: 1, max: 10 };
  return { min: minValue, max: maxValue };
};

/** A longer scale would be too much to scroll through, and nobody could tell its numbers apart. */
const MOST_NUMBERS = 101;

/** All whole numbers of the scale. Missing bounds are 1 and 5. */
const getRatingOptions = (min: Bound, max: Bound) => {
  const bounds = [min ?? 1, max ?? 5];
  const [low, high] = [Math.ceil(Math.min(...bounds)), Math.floor(Math.max(...bounds))];
  return Array.from({ length: Math.min(Math.max(high - low + 1, 1), MOST_NUMBERS) }, (_, at) => ({
    label: String(low + at),
    value: low + at,
  }));
};

interface Props {
  readonly type: string | null | undefined;
  readonly minValue: Bound;
  readonly maxValue: Bound;
  readonly selected: number | null | undefined;
  readonly onChange: (value: number) => void;
  readonly accessibilityLabel: string;
  readonly "aria-busy"?: boolean;
  readonly disabled?: boolean;
}

const NARROWEST_BUTTON = 44;

/** Divides the scale into rows of equal length. On phones, where it stands below its question, they take the whole width. */
const RatingButtonGroup = ({
  type,
  minValue,
  maxValue,
  selected,
  onChange,
  disabled = false,
  ...rest
}: Props) => {
  const { width: windowWidth, isMobile } = useDimensions();
  const [width, setWidth] = useState(windowWidth - 2 * layoutMetrics.padding.med);
  if (disabled && selected != null)
    return (
      <ListItemButton
        disabled
        label={String(selected)}
        accessibilityLabel={`${rest.accessibilityLabel} ${selected}`}
        style={styles.end}
      />
    );

  const { min, max } = getMinMaxByType(type, minValue, maxValue);
  const options = getRatingOptions(min, max);
  const rows = Math.ceil(options.length / Math.max(Math.floor(width / NARROWEST_BUTTON), 1));
  const columns = Math.ceil(options.length / rows);
  const buttonWidth = isMobile ? Math.floor(width / columns) - 1 : NARROWEST_BUTTON;
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <ListItemButtonGroup
        {...rest}
        options={options}
        selected={selected}
        onPress={onChange}
        disabled={disabled}
        columns={columns}
        buttonWidth={buttonWidth}
        style={styles.end}
      />
    </View>
  );
};

const styles = StyleSheet.create({ end: { alignSelf: "flex-end" } });
