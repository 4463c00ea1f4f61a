/*
 * Walks through three guides in a drawer: replugging the cable, rebooting the device and
 * contacting support. A single step number picks the guide and decides which buttons are offered.
 * "Still not working" moves it on by one, while the other button closes the drawer. The first two
 * guides show a drawn copy of Android's permission dialog, and the last one shows a QR code for
 * the support address. However the drawer is closed, it completes without a value, so the caller
 * can't tell whether a remedy worked.
 */
import { useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { Button, Heading, type PopupProps, Text, useAppTheme } from "../../components";
import { Drawer } from "../../components/Drawer";
import { Logo } from "../../components/Logo";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { SUPPORT_URL } from "../../core/application/support";
import { drawQrCode } from "../../core/qrCode";
import { t } from "../../core/translator";
import { RebootPicture, UnplugPicture } from "./usbPictures";

/** Leads from the simplest remedy to support, until Android lets the application use a printer. */
export const TroubleshootUnauthorizedUsbDeviceModal = ({ open, requestClose, complete }: PopupProps) => {
  // Whoever reboots and unplugs may be signed out meanwhile.
  useIsForAll();
  // Counts from 0 and only goes up, so there is no way back to an earlier guide except opening the
  // drawer anew.
  const [step, setStep] = useState(0);
  const Guide = GUIDES[step] ?? ContactSupportGuide;
  // With three guides the last step is 2. There the first button reads "Finished" and the second
  // one is gone, so the step can't run past the end of the list.
  const isLast = step === GUIDES.length - 1;
  // The buttons only request the closing; the promise of the portal is settled in onClose. The key
  // gives each step its own "Still not working" button, so nothing of the pressed one is carried
  // over to the next guide.
  return (
    <Drawer visible={open} onClose={() => complete()} width={450}>
      <Drawer.Header title={t("Troubleshoot USB Device Connection")} onClose={requestClose} />
      <Drawer.Content>
        <Guide />
      </Drawer.Content>
      <Drawer.Footer>
        <Button size="large" onPress={requestClose}>
          {isLast ? t("Finished") : t("That worked")}
        </Button>
        {!isLast && (
          <Button key={step} size="large" outlined onPress={() => setStep(step + 1)}>
            {t("Still not working")}
          </Button>
        )}
      </Drawer.Footer>
    </Drawer>
  );
};

/** The space keeps this on one line with the end of the sentence before it. */
const getPointer = (): string => `\u00A0${t("See image below:")}`;

const UnplugAndPlugGuide = () => (
  <>
    <Heading variant="h6">{t("Unplug and plug the USB cable.")}</Heading>
    <UnplugPicture />
    <Text>
      {t("A dialog may appear asking you to allow Kevra access to connect to the device.")}
      {getPointer()}
    </Text>
    <FakePermissionDialog />
    <Text>{t('Press "OK" to allow Kevra to connect to the device.')}</Text>
  </>
);

const RebootDeviceGuide = () => (
  <>
    <Heading variant="h6">{t("Reboot the device.")}</Heading>
    <Text>{t("Press and hold the power button until the device turns off, then turn it back on.")}</Text>
    <RebootPicture />
    <Text>
      {t("After the device has rebooted, allow Kevra access to connect to the device when prompted.")}
      {getPointer()}
    </Text>
    <FakePermissionDialog />
  </>
);

const ContactSupportGuide = () => (
  <>
    <Heading variant="h6">{t("Contact Kevra Support")}</Heading>
    <Text>
      {t("If the issue persists, go to %{supportUrl} to contact Kevra Support.", { supportUrl: SUPPORT_URL })}
    </Text>
    <SupportCode />
  </>
);

/** A code that leads a phone to support. */
const SupportCode = () => {
  // The initializer draws the code once per mount instead of at each render. The logo with its
  // padding covers roughly 55 by 55 of the 200 by 200 picture, and a QR code stays readable under
  // that only through its error correction. A larger logo would need to be tried with a real
  // phone.
  const [picture] = useState(() => drawQrCode(SUPPORT_URL, "high"));
  return (
    <View style={styles.code}>
      <Image source={{ uri: picture }} aria-label={t("QR code")} style={styles.squares} />
      <View aria-hidden style={styles.logo}>
        <Logo size={47} />
      </View>
    </View>
  );
};

/**
 * The order is the order in which the remedies are offered. The list has to stand below the three
 * guides, since it reads these constants as soon as the module loads; the drawer above may use it
 * because it does so only when rendering.
 */
const GUIDES = [UnplugAndPlugGuide, RebootDeviceGuide, ContactSupportGuide];

/** A picture of Android's own question, so that people know it when it comes. */
const FakePermissionDialog = () => {
  // To a screen reader the whole box is one image with the question as its name. Its "Cancel" and
  // "OK" are plain texts that can't be pressed.
  const { colors } = useAppTheme();
  return (
    <View
      role="img"
      aria-label={t("Allow Kevra to access ZTC ZD410-203dpi ZPL?")}
      style={[styles.dialog, { backgroundColor: colors.surface, borderColor: colors.border }]}
    >
      <Text variant="subtitle1">Kevra</Text>
      <Text>{t("Allow Kevra to access ZTC ZD410-203dpi ZPL?")}</Text>
      <View style={styles.option}>
        <View style={[styles.mark, { borderColor: colors.border }]} />
        <Text style={styles.fill}>{t("Always open Kevra when ZTC ZD410-203dpi ZPL is connected")}</Text>
      </View>
      <View style={styles.answers}>
        <Text style={styles.answer}>{t("Cancel")}</Text>
        <View style={[styles.line, { backgroundColor: colors.divider }]} />
        <Text style={styles.answer}>{t("OK")}</Text>
      </View>
    </View>
  );
};

/**
 * The logo is taken out of the flow and centred over the code by the alignment of `code`.
 */
const styles = StyleSheet.create({
  code: { alignSelf: "center", alignItems: "center", justifyContent: "center" },
  squares: { width: 200, height: 200 },
  logo: { position: "absolute", padding: 4, backgroundColor: "#FFFFFF" },
  dialog: { borderWidth: 1, borderRadius: 16, padding: 16, gap: 12 },
  option: { flexDirection: "row", alignItems: "center", gap: 12 },
  mark: { width: 20, height: 20, borderRadius: 10, borderWidth: 2 },
  fill: { flex: 1 },
  answers: { flexDirection: "row" },
  answer: { flex: 1, textAlign: "center" },
  line: { width: 1 },
});
