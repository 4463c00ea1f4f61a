/*
 * Gives two rows of help for support cases: one counts missing parts of lists on this device, the
 * other uploads the database after a confirmation. Each has its own useSave, which supplies the
 * progress of its button and the text for a failure, so one can run without blocking the other.
 * The count lives only in this component and is gone once it unmounts.
 */
import { useState } from "react";
import { Button } from "../../components";
import { confirm } from "../../components/confirm";
import { SplitRow } from "../../components/settingsRows";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../core/context";
import { t } from "../../core/translator";
import { getDBNameFromAuthInfo } from "../../database/files";
import { useSave } from "../../graphql/client";
import { uploadDatabase } from "../../sync/files/uploadDatabase";
import { countMissingParts } from "../dataChecks";

const sendDatabase = async (): Promise<void> => {
  const isThere = await uploadDatabase(getDBNameFromAuthInfo(getContextInfo()), "General settings");
  // An upload can also end with a false result instead of an error. Throwing here treats both as
  // failures and keeps the message of success from showing.
  if (!isThere) throw new Error("The database did not arrive");
  SnackbarManager.show(t("Support has the data of this device now."));
};

/**
 * Null and 0 must stay apart: null means that no check has finished yet, 0 that a check found
 * nothing missing. A count of 1 takes the singular text, 3 the plural with the number filled in.
 */
const describeCheck = (missing: number | null): string => {
  if (missing === null) return t("Looks for lists that have not arrived whole.");
  if (missing === 0) return t("Everything is here.");
  return t(
    {
      one: "One part of a list is missing. Synchronize; if that does not help, send the database to support.",
      other:
        "%{count} parts of lists are missing. Synchronize; if that does not help, send the database to support.",
    },
    { count: missing },
  );
};

/** Actions that the support line asks people to take. */
export const SupportActions = () => {
  const [missing, setMissing] = useState<number | null>(null);
  const check = useSave(async () => setMissing(await countMissingParts()), {
    event: "DATA_NOT_CHECKED",
    text: t("The data could not be checked."),
  });
  const send = useSave(sendDatabase, {
    event: "DATABASE_NOT_SENT",
    text: t("The data could not be sent. It needs a connection."),
  });
  const title = t("Send the database to support");
  const description = t("With all that this device knows of the location. Do it when support asks for it.");
  // The question comes before save, so the button shows progress only during the upload, not while
  // the dialog is open.
  const askAndSend = async () => {
    const isWanted = await confirm({
      title,
      text: description,
      confirmText: t("Yes, continue"),
      isHarmless: true,
    });
    if (isWanted) await send.save();
  };
  return (
    <>
      <SplitRow title={t("Check the data on this device")} description={describeCheck(missing)}>
        <Button outlined loading={check.isSaving} disabled={check.isSaving} onPress={() => void check.save()}>
          {t("Check")}
        </Button>
      </SplitRow>
      <SplitRow title={title} description={description}>
        <Button outlined loading={send.isSaving} disabled={send.isSaving} onPress={() => void askAndSend()}>
          {t("Send")}
        </Button>
      </SplitRow>
    </>
  );
};
