/*
 * Draws a row with two step buttons under a file. It keeps no position of its own: the parent
 * passes the index and both handlers, and a press only calls one of them. Each button is disabled
 * at its end of the list, so the handlers need no range check for presses made here.
 */
import { StyleSheet, View } from "react-native";
import { Button, Icon, type IconName, Text, useAppTheme } from "../../components";
import { t } from "../../core/translator";

interface Props {
  /**
   * Only the length is read, so the type of the entries doesn't matter.
   */
  readonly files: readonly unknown[];
  /**
   * Counts from 0. With three files, "previous" is disabled at 0 and "next" at 2.
   */
  readonly currentIndex: number;
  readonly prev: () => void;
  readonly next: () => void;
}

/** Buttons for the next and the previous file, for devices on which people don't swipe. */
export const FileViewerFooter = ({ files, currentIndex, prev, next }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.footer, { borderTopColor: colors.divider }]}>
      <StepButton label={t("prev button")} disabled={currentIndex === 0} onPress={prev} before="chevron-left">
        {t("PREV")}
      </StepButton>
      <StepButton
        label={t("next button")}
        disabled={currentIndex === files.length - 1}
        onPress={next}
        after="chevron-right"
      >
        {t("NEXT")}
      </StepButton>
    </View>
  );
};

interface StepButtonProps {
  /**
   * Becomes the aria-label, so screen readers announce this and not the short visible text.
   */
  readonly label: string;
  readonly disabled: boolean;
  readonly onPress: () => void;
  readonly before?: IconName;
  readonly after?: IconName;
  readonly children: string;
}

const StepButton = ({ label, disabled, onPress, before, after, children }: StepButtonProps) => {
  const { colors } = useAppTheme();
  // An icon doesn't take its colour from the button, so it is chosen here by the same condition as
  // the text colour below.
  const iconColor = disabled ? colors.gray500 : colors.blue500;
  return (
    <Button asLink aria-label={label} disabled={disabled} onPress={onPress}>
      {before && <Icon name={before} size={25} color={iconColor} />}
      <Text variant="button" style={{ color: disabled ? colors.disabled : colors.primary }}>
        {children}
      </Text>
      {after && <Icon name={after} size={25} color={iconColor} />}
    </Button>
  );
};

const styles = StyleSheet.create({
  footer: {
    flexDirection: "row",
    justifyContent: "space-between",
    paddingHorizontal: 8,
    paddingBottom: 16,
    borderTopWidth: 1,
  },
});
