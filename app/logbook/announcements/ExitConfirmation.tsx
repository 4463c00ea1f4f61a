/*
 * Asks whether to leave the announcements early and says what that costs: after a sign-in they
 * come again next time, otherwise the clock-in is given up. It keeps no state of its own and
 * passes the decision to its two callbacks, where closing the dialog counts as staying.
 */
import { Button, Text, useDimensions } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";

interface Props {
  readonly isFromLogin: boolean;
  readonly exit: () => void;
  readonly stay: () => void;
}

export const ExitConfirmation = ({ isFromLogin, exit, stay }: Props) => {
  const { isMobile } = useDimensions();
  // Each text is also its React key below, so no two may be equal.
  const texts = [
    t("Are you sure you would like to exit?"),
    isFromLogin
      ? t("You will be presented with the announcement the next time you log into Kevra.")
      : t('This action will cancel your "clock in".'),
    t("Progress on announcements will not be saved."),
  ];
  return (
    <DialogBox
      title={t("Exit Announcements?")}
      close={stay}
      hideCloseButton
      innerStyle={{ width: isMobile ? "100%" : "65%" }}
    >
      <DialogBox.Content>
        {texts.map((text) => (
          <Text key={text} style={CENTRED}>
            {text}
          </Text>
        ))}
      </DialogBox.Content>
      <DialogBox.Footer direction="vertical">
        <Button onPress={exit}>{t("Yes, exit announcements")}</Button>
        <Button type="gray" outlined onPress={stay}>
          {t("No, continue announcements")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

const CENTRED = { textAlign: "center" } as const;
