/*
 * Stands in for an area that crashed, with the error's message, a retry, a report and ways to
 * reach support. It can't bring the area back itself: it tells its parent through `onRetry`,
 * `onLeft` and `onSent`, and the parent then takes the page away. Sending a report uploads the
 * database of the current location, and its failure is the one outcome that the page shows by
 * itself.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { ScrollView, View } from "react-native";
import { Button, Heading, Icon, Text, useAppTheme, useDynamicStyleSheet } from "../components";
import {
  QWL_SUPPORT_EMAIL,
  QWL_SUPPORT_NUMBER,
  SUPPORT_EMAIL,
  SUPPORT_EXTENSION,
  SUPPORT_NUMBER,
  makeCallToSupport,
  openEmailSupportLink,
} from "../core/application/support";
import { getContextInfo } from "../core/context";
import { onError } from "../core/logging";
import { t } from "../core/translator";
import { usePathIfKnown } from "../router";
import { crashSheet } from "./crashSheet";

interface Props {
  readonly error: Error;
  readonly componentName: string;
  /**
   * If true, nothing is uploaded, and pressing the report button leads straight to `onSent`.
   */
  readonly disableDataDumps: boolean;
  /**
   * Can turn true while the page is shown, since the boundary reads it from the store after the
   * crash.
   */
  readonly isQuillonsSupportEnabled: boolean;
  readonly onRetry: () => void;
  /** Called when somebody opens another screen of the crashed area, which may work. */
  readonly onLeft: () => void;
  readonly onSent: () => void;
}

/** The error itself is logged already. The report adds the data of this device. */
const sendReport = async (componentName: string): Promise<boolean> => {
  // The imports are inside too, so that code that fails to load counts as a report that wasn't
  // sent, and `send` can still leave the "sending" step.
  try {
    const { getDBNameFromAuthInfo } = await import("../database/files");
    const { uploadDatabase } = await import("../sync/files/uploadDatabase");
    return await uploadDatabase(getDBNameFromAuthInfo(getContextInfo()), `Crash report: ${componentName}`);
  } catch (error) {
    onError("CRASH_REPORT_FAILED", error);
    return false;
  }
};

export const CrashPage = ({
  error,
  componentName,
  disableDataDumps,
  isQuillonsSupportEnabled,
  onRetry,
  onLeft,
  onSent,
}: Props) => {
  const path = usePathIfKnown();
  // Keeps the path of the first render, as later values passed to `useState` are ignored. After a
  // crash at "/lists/one", a move to "/lists/other" makes the two differ.
  const [failedAt] = useState(path);
  // Calls the latest `onLeft` without making it a dependency. A parent that passes a new function
  // on each render doesn't run the effect again.
  const leave = useEffectEvent(onLeft);
  useEffect(() => {
    if (path !== failedAt) leave();
  }, [path, failedAt]);
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(crashSheet);
  // There is no step for success, because the parent replaces the page on `onSent`.
  const [step, setStep] = useState<"asking" | "sending" | "failed">("asking");
  const send = async () => {
    // Set before the upload starts: it disables the button against a second upload, and hides the
    // message of an earlier failure.
    setStep("sending");
    if (disableDataDumps || (await sendReport(componentName))) onSent();
    else setStep("failed");
  };
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.page}>
      <Icon name="alert-circle-outline" size={60} color={colors.primary} style={styles.icon} />
      <View style={styles.column}>
        <Heading variant="h6" style={styles.centred}>
          {t("Something went wrong")}
        </Heading>
        <Text style={styles.description}>{t("This part of Kevra could not be shown.")}</Text>
      </View>
      <View style={styles.message}>
        <Text variant="body2" numberOfLines={6} style={styles.centred}>
          {error.message}
        </Text>
      </View>
      <View style={styles.actions}>
        <Button size="large" icon="refresh" onPress={onRetry}>
          {t("Try again")}
        </Button>
        <Button
          outlined
          loading={step === "sending"}
          disabled={step === "sending"}
          onPress={() => void send()}
        >
          {t("Send crash report")}
        </Button>
        {step === "failed" && (
          <Text role="alert" style={styles.failure}>
            {t("The report could not be sent. Check the connection and try again.")}
          </Text>
        )}
      </View>
      <Contacts isQuillonsSupportEnabled={isQuillonsSupportEnabled} />
    </ScrollView>
  );
};

/**
 * Handles the rejection here, as the press handlers don't wait for the result. A failure is
 * logged, and the page stays as it is.
 */
const attempt = (opening: Promise<void>): void =>
  void opening.catch((error: unknown) => onError("SUPPORT_LINK_FAILED", error));

const Contacts = ({ isQuillonsSupportEnabled }: Pick<Props, "isQuillonsSupportEnabled">) => {
  const styles = useDynamicStyleSheet(crashSheet);
  // Number and email are chosen by the same flag, so they belong to the same support line. The
  // extension is shown with `SUPPORT_NUMBER` only.
  const number = isQuillonsSupportEnabled ? QWL_SUPPORT_NUMBER : SUPPORT_NUMBER;
  const email = isQuillonsSupportEnabled ? QWL_SUPPORT_EMAIL : SUPPORT_EMAIL;
  return (
    <View style={styles.contacts}>
      <Text style={styles.hint}>{t("Support can help:")}</Text>
      <Button asLink icon="phone-outline" onPress={() => attempt(makeCallToSupport(number))}>
        {isQuillonsSupportEnabled
          ? number
          : t("%{number} Ext. %{extension}", { number, extension: SUPPORT_EXTENSION })}
      </Button>
      <Button asLink icon="email-outline" onPress={() => attempt(openEmailSupportLink(email))}>
        {email}
      </Button>
    </View>
  );
};
