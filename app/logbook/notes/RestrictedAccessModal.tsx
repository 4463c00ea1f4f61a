/*
 * A dialog with a warning icon and one sentence. It offers no choice: closing it calls `cancel`,
 * which comes from whoever opened the popup.
 */
import { Icon, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { useAppTheme } from "../../components/theme";
import { t } from "../../core/translator";

/** Tells people without the right to the logbook that they can't open another person's note. */
export const RestrictedAccessModal = ({ cancel }: PopupProps) => {
  const { colors } = useAppTheme();
  return (
    <DialogBox title={t("Access Restricted")} close={cancel}>
      <DialogBox.Content centered paddingVertical={24}>
        <Icon name="alert" size={40} color={colors.error} />
        <Text variant="subtitle1" style={CENTRED}>
          {t("You must be a logbook admin to view this log entry.")}
        </Text>
      </DialogBox.Content>
    </DialogBox>
  );
};

/**
 * `as const` keeps "center" as a literal, which the type of a text style asks for.
 */
const CENTRED = { textAlign: "center" } as const;
