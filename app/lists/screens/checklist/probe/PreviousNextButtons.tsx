import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import {
  type IconName,
  Icon,
  Orientation,
  Text,
  Touchable,
  useAppTheme,
  useDimensions,
} from "../../../../components";
import { t } from "../../../../core/translator";

interface Props {
  readonly onPreviousPressed: () => void;
  readonly onNextPressed: () => void;
  readonly previousDisabled: boolean;
  readonly nextDisabled: boolean;
  /** Drawn between the two buttons. */
  readonly children?: ReactNode;
}

const SMALL_HEIGHT = 56;
const STANDARD_HEIGHT = 72;

export const PreviousNextButtons = (props: Props) => {
  const { onPreviousPressed, onNextPressed, previousDisabled, nextDisabled, children } = props;
  const { colors } = useAppTheme();
  const isPortrait = useDimensions().orientation === Orientation.Portrait;
  return (
    <View
      style={[
        styles.bar,
        {
          height: isPortrait || children ? SMALL_HEIGHT : STANDARD_HEIGHT,
          borderTopColor: colors.divider,
          backgroundColor: colors.surface,
        },
      ]}
    >
      <TextButton
        text={t("PREV")}
        leading="chevron-left"
        disabled={previousDisabled}
        onPress={onPreviousPressed}
      />
      {children && <View style={styles.middle}>{children}</View>}
      <TextButton text={t("NEXT")} trailing="chevron-right" disabled={nextDisabled} onPress={onNextPressed} />
    </View>
  );
};

interface TextButtonProps {
  readonly text: string;
  readonly leading?: IconName;
  readonly trailing?: IconName;
  readonly disabled: boolean;
  readonly onPress: () => void;
}

const TextButton = ({ text, leading, trailing, disabled, onPress }: TextButtonProps) => {
  const { colors } = useAppTheme();
  const color = disabled ? colors.disabled : colors.primary;
  return (
    <Touchable disabled={disabled} onPress={onPress} style={styles.button}>
      {leading && <Icon name={leading} color={color} />}
      <Text variant="button" style={{ color }}>
        {text}
      </Text>
      {trailing && <Icon name={trailing} color={color} />}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  bar: { flexDirection: "row", justifyContent: "space-between", borderTopWidth: 1 },
  middle: { flexGrow: 1, flexShrink: 1, justifyContent: "center", overflow: "hidden" },
  button: {
    flexBasis: 144,
    // On a phone that lies on its side, what is between the buttons needs the room more.
    flexShrink: 100,
    minWidth: 112,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
  },
});
