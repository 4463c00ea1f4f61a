/*
 * Draws the button that leads from one step to the next; what a press does is up to the caller.
 */
import { Button, Icon, useAppTheme } from "../../components";
import { t } from "../../core/translator";

export const NextButton = ({ onPress }: { readonly onPress: () => void }) => {
  const { colors } = useAppTheme();
  return (
    <Button size="large" onPress={onPress}>
      {t("Next")}
      <Icon name="arrow-right" size={24} color={colors.white1} />
    </Button>
  );
};
