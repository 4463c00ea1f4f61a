/*
 * Builds the numbered steps of printer troubleshooting. Step gives a heading and a list, and
 * BulletItem fills the list with plain text or links. The concrete steps get their numbers and
 * handlers from outside, so they know neither their order nor what a link opens. ContactSupport is
 * the exception in that it reads the store, to choose which contact details to show.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Heading, Text } from "../../../components";
import {
  QUILLONS_SUPPORT_NUMBER,
  QWL_SUPPORT_EMAIL,
  QWL_SUPPORT_NUMBER,
  SUPPORT_EMAIL,
  SUPPORT_NUMBER,
} from "../../../core/application/support";
import { t } from "../../../core/translator";
import { selectFeatureToggleEnabled } from "../../../state/featureToggles";

interface StepProps {
  readonly title: string;
  readonly children: ReactNode;
}

/** One thing to try: a heading with its explanation. */
export const Step = ({ title, children }: StepProps) => (
  <View style={styles.step}>
    <Heading level={2} variant="subtitle1">
      {title}
    </Heading>
    <View role="list">{children}</View>
  </View>
);

interface BulletItemProps {
  /**
   * Only a string is accepted, as the same content serves as the label of a Button or as a Text.
   */
  readonly children: string;
  /** Makes the text a link. */
  readonly onPress?: () => void;
}

/**
 * The dot is hidden from screen readers, since the listitem role already tells them that this is
 * an entry. Whether onPress is given decides between link and text, so callers can pass an
 * optional handler straight on.
 */
export const BulletItem = ({ children, onPress }: BulletItemProps) => (
  <View role="listitem" style={styles.bullet}>
    <Text aria-hidden>•</Text>
    {onPress ? (
      <Button asLink onPress={onPress} style={styles.link}>
        {children}
      </Button>
    ) : (
      <Text style={styles.text}>{children}</Text>
    )}
  </View>
);

interface Numbered {
  readonly stepNumber: number;
}

interface RebootDeviceProps extends Numbered {
  /**
   * Has to be translated already, because it is put into the translated sentence as it is:
   * "device" gives "Power off and Power on the device".
   */
  readonly deviceType: string;
  /** Opens help, for devices that are restarted in another way than the step says. */
  readonly onOpenRestart?: () => void;
}

/**
 * An undefined onOpenRestart is passed on unchanged, which leaves the bullet without a link.
 */
export const RebootDevice = ({ stepNumber, deviceType, onOpenRestart }: RebootDeviceProps) => (
  <Step title={t("Step %{stepNumber} : Reboot the device running Kevra", { stepNumber })}>
    <BulletItem onPress={onOpenRestart}>
      {t("Power off and Power on the %{deviceType}", { deviceType })}
    </BulletItem>
  </Step>
);

interface ResetPrinterProps extends Numbered {
  readonly onOpenFactoryReset: () => void;
}

export const ResetPrinter = ({ stepNumber, onOpenFactoryReset }: ResetPrinterProps) => (
  <Step title={t("Step %{stepNumber}: Reset the printer", { stepNumber })}>
    <BulletItem onPress={onOpenFactoryReset}>{t("Factory reset the printer")}</BulletItem>
  </Step>
);

interface OnlineTroubleShootingProps extends Numbered {
  readonly onOpenPrinterSetupHelp: () => void;
  readonly onOpenOpenPrinterTroubleshooting: () => void;
}

export const OnlineTroubleShooting = ({
  stepNumber,
  onOpenPrinterSetupHelp,
  onOpenOpenPrinterTroubleshooting,
}: OnlineTroubleShootingProps) => (
  <Step title={t("Step %{stepNumber}: Online Troubleshooting", { stepNumber })}>
    <Text style={styles.text}>{t("Check out our help pages.")}</Text>
    <BulletItem onPress={onOpenPrinterSetupHelp}>{t("Printer setup")}</BulletItem>
    <BulletItem onPress={onOpenOpenPrinterTroubleshooting}>{t("Printer troubleshooting")}</BulletItem>
  </Step>
);

/**
 * One toggle decides both the number and the email address, so the two lines cannot show details
 * from different sets.
 */
export const ContactSupport = ({ stepNumber }: Numbered) => {
  // QUILLONS_SUPPORT_NUMBER is the key of the toggle here and is not shown; the number that people
  // see then is QWL_SUPPORT_NUMBER.
  const isQuillonsSupportEnabled = useSelector(selectFeatureToggleEnabled(QUILLONS_SUPPORT_NUMBER));
  // Each text is a whole literal with its own placeholder, whose name has to match the key of the
  // value passed with it. Renaming a constant therefore means changing the text too.
  return (
    <Step title={t("Step %{stepNumber}: Contact support", { stepNumber })}>
      <BulletItem>
        {isQuillonsSupportEnabled
          ? t("Contact support at %{QWL_SUPPORT_NUMBER}", { QWL_SUPPORT_NUMBER })
          : t("Contact support at %{SUPPORT_NUMBER}", { SUPPORT_NUMBER })}
      </BulletItem>
      <BulletItem>
        {isQuillonsSupportEnabled
          ? t("Email at %{QWL_SUPPORT_EMAIL}", { QWL_SUPPORT_EMAIL })
          : t("Email at %{SUPPORT_EMAIL}", { SUPPORT_EMAIL })}
      </BulletItem>
    </Step>
  );
};

/**
 * A link gets no horizontal padding, so that it starts where the plain texts start. Plain text
 * takes the rest of the row and wraps beside its dot.
 */
const styles = StyleSheet.create({
  step: { gap: 4 },
  bullet: { flexDirection: "row", alignItems: "center", gap: 8, paddingLeft: 8 },
  link: { paddingHorizontal: 0 },
  text: { flex: 1, paddingVertical: 4 },
});
