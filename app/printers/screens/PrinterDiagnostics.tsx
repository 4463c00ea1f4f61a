/*
 * Puts what the application stores about a printer next to what the printer itself answers to four
 * queries. The hook sends the queries one by one and stores each reply under its name, so the
 * cards fill in one after another. A missing or failed reply is replaced by an empty event, which
 * the row builders turn into rows like any other. Refreshing empties the replies and starts a new
 * run.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnimatableRefreshButton } from "../../components/AnimatableRefreshButton";
import { Page } from "../../components/Page";
import { logLabels } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { SendEvent } from "../../peripherals/deviceManager/send";
import { resolveCommonPrinterData } from "../../peripherals/state/commonPrinters";
import { HOST_STATUS_COMMAND } from "../../peripherals/zebra/constants";
import { parseHostStatus } from "../../peripherals/zebra/hostStatus";
import { type ZebraHostQueryType, ZebraHostQueryTypes } from "../../peripherals/zebra/values";
import { ZPLBuilder } from "../../peripherals/zebra/ZPLBuilder";
import { formatApplicationStateValue, getApplicationStateFields } from "../diagnostics/applicationState";
import { DiagnosticsCard } from "../diagnostics/DiagnosticsCard";
import { parseOdometer, parsePrintHead } from "../diagnostics/replies";
import {
  type DisplayRow,
  formatExtendedHostStatus,
  formatMeasure,
  formatPrintHeadValue,
  getHostStatusFields,
  getReply,
  toRows,
} from "../diagnostics/texts";
import { ROUTES } from "../routes";
import { usePrinterCommand } from "../usePrinterCommand";

/**
 * Used both while a card is waiting and after a failed question. It carries no reply, but as an
 * object it is truthy, and the hook relies on this to count a failed question as finished.
 */
const NO_REPLY: SendEvent = { name: "sendCompleted" };

const getHostStatusRows = (event: SendEvent): readonly DisplayRow[] => {
  const fields = getHostStatusFields();
  // The parser throws on a reply it can't read. The rows are then built from an empty object, so
  // the card keeps all its labels.
  try {
    return toRows(fields, parseHostStatus(getReply(event)));
  } catch {
    // There was no answer, or only the beginning of one.
    return toRows(fields, {});
  }
};

const getOdometerRows = (event: SendEvent): readonly DisplayRow[] => {
  const { totalNonresettable, userResettableCounter1, userResettableCounter2 } = parseOdometer(
    getReply(event),
  );
  return [
    { label: t("Printed in all"), value: formatMeasure(totalNonresettable) },
    { label: t("First counter"), value: formatMeasure(userResettableCounter1) },
    { label: t("Second counter"), value: formatMeasure(userResettableCounter2) },
  ];
};

const getPrintHeadRows = (event: SendEvent): readonly DisplayRow[] => {
  const printHead = parsePrintHead(getReply(event));
  return [
    { label: t("Last cleaned"), value: formatPrintHeadValue("lastCleaned", printHead) },
    { label: t("This print head"), value: formatPrintHeadValue("currentHeadLife", printHead) },
    { label: t("All print heads"), value: formatPrintHeadValue("headLifeHistory", printHead) },
  ];
};

const queryFor = (type: ZebraHostQueryType): string => new ZPLBuilder().hostQuery(type).build();

/**
 * The keys link a query, its stored reply and its card. The host status has a ready command, while
 * the other three are built as host queries.
 */
const QUESTIONS = {
  hostStatus: HOST_STATUS_COMMAND,
  extendedHostStatus: queryFor(ZebraHostQueryTypes.status),
  odometer: queryFor(ZebraHostQueryTypes.odometer),
  printHead: queryFor(ZebraHostQueryTypes.printheadLifeHistory),
} as const;
type Question = keyof typeof QUESTIONS;
/**
 * This order is also the order in which the printer is asked, because string keys keep the order
 * in which they were written.
 */
const NAMES = Object.keys(QUESTIONS) as readonly Question[];
/**
 * A missing name means that the question is still open. A failed one has an entry, too.
 */
type Replies = { readonly [Name in Question]?: SendEvent };

/** One question after another: a printer talks to one at a time. */
const useReplies = (serial: string) => {
  const { sendCommandAsync } = usePrinterCommand();
  const [replies, setReplies] = useState<Replies>({});
  // The number itself has no meaning. It is in the effect's dependencies, so raising it starts
  // another run.
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    // Both flags belong to a single run of the effect, so a refresh tries the printer again even
    // if the run before had failed.
    let canBeReached = true;
    let isLeft = false;
    const ask = async (name: Question): Promise<SendEvent> => {
      // Skipped questions still return an event, so that they too get an entry and stop loading.
      if (!canBeReached) return NO_REPLY;
      try {
        // Sent whatever the printer's state, since that may be what somebody is looking into.
        return await sendCommandAsync(serial, QUESTIONS[name], undefined, { force: true });
      } catch (error) {
        // After a failure the other questions are skipped, since each would take as long to fail.
        canBeReached = false;
        // Logged once per run at most, since the questions after the first failure return before
        // they send anything.
        logLabels("PRINTER_DIAGNOSTICS_FAILED", { name, "%error": getErrorMessage(error) });
        return NO_REPLY;
      }
    };
    const askAll = async () => {
      for (const name of NAMES) {
        const reply = await ask(name);
        // Checked after the wait, because the page may have closed or a refresh may have begun
        // meanwhile. Without it a late reply of an old run would land among the replies of the new
        // one.
        if (isLeft) return;
        // Adds to the latest state instead of the state of the render in which the run began,
        // which would drop the replies stored since.
        setReplies((others) => ({ ...others, [name]: reply }));
      }
    };
    void askAll();
    // Runs on unmount and before the next run. It does not cancel a question already sent, but its
    // reply is dropped.
    return () => void (isLeft = true);
  }, [attempt, sendCommandAsync, serial]);
  // The replies are emptied first, so all cards go back to loading instead of showing old values.
  const refresh = () => {
    setReplies({});
    setAttempt(attempt + 1);
  };
  // True until all four names have an entry. If the second question fails, the third and fourth
  // are filled without being sent, and this turns false right after.
  return { replies, isAsking: NAMES.some((name) => !replies[name]), refresh };
};

interface Props {
  readonly printer: PrinterDevice;
  /** The path to which the page's arrow leads. */
  readonly parent?: string;
}

/** Everything that is known of a printer, for support. */
export const PrinterDiagnostics = ({ printer, parent = `${ROUTES.DETAILS}/${printer.id}` }: Props) => {
  const { replies, isAsking, refresh } = useReplies(printer.serial ?? "");
  const known = resolveCommonPrinterData(printer);
  const fields = getApplicationStateFields();
  const names = Object.keys(fields) as (keyof typeof fields)[];
  // Gives a card its loading state and its rows together. The rows are built even before the reply
  // is there, so the labels show while the card is loading.
  const asked = (name: Question, toRowsOf: (event: SendEvent) => readonly DisplayRow[]) => {
    const reply = replies[name];
    return { isLoading: !reply, data: toRowsOf(reply ?? NO_REPLY) };
  };
  return (
    <Page
      title={t("Diagnostics")}
      parent={parent}
      actions={<AnimatableRefreshButton isRefreshing={isAsking} onRefreshPress={refresh} />}
    >
      <View style={styles.cards}>
        <DiagnosticsCard
          title={t("Application")}
          description={t("What Kevra knows of the printer")}
          data={names.map((name) => ({
            label: fields[name],
            value: formatApplicationStateValue(name, known),
          }))}
        />
        <DiagnosticsCard
          title={t("Host status")}
          description={t("How the printer says it is")}
          {...asked("hostStatus", getHostStatusRows)}
        />
        <DiagnosticsCard
          title={t("Extended host status")}
          description={t("Its errors and warnings")}
          {...asked("extendedHostStatus", formatExtendedHostStatus)}
        />
        <DiagnosticsCard
          title={t("Odometer")}
          description={t("How much it has printed")}
          {...asked("odometer", getOdometerRows)}
        />
        <DiagnosticsCard
          title={t("Print head")}
          description={t("How long print heads have served")}
          {...asked("printHead", getPrintHeadRows)}
        />
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({ cards: { gap: 16, padding: 16 } });
