/*
 * Shows one job of the queue: the names of its labels, when it started, its state and any message.
 * The state is not simply the stored status, because a job can be finished for the queue while its
 * labels still wait in the printer. So the row also reads the printer from the store, and from
 * both it derives the text, the color and whether a remove button, a check mark or a spinner
 * stands at the end.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Divider, Icon, IconButton, Text, useAppTheme } from "../../../components";
import { Spinner } from "../../../components/Spinner";
import type { State } from "../../../core/store/state";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { hasFailed, isDone, type QueueEntry, removeJob, STATUS } from "../../../printing/state/printerQueue";

const getStatusText = (job: QueueEntry, isHeldUp: boolean): string => {
  // Comes before the status, since a job that was already finished can still count as failed, for
  // example when labels are reported missing afterwards.
  if (hasFailed(job)) return t("Failed");
  switch (job.status) {
    case STATUS.JOB_QUEUED:
      return t("Pending");
    case STATUS.JOB_RUNNING:
    case STATUS.JOB_SENT_TO_PRINTER:
      return t("Printing");
    default:
      // Reached by finished jobs among others. Being done wins over being held up; a job that is
      // neither still counts as printing.
      if (isDone(job)) return t("Done");
      return isHeldUp ? t("Waiting in the printer") : t("Printing");
  }
};

export const PrintQueueRow = ({ job }: { readonly job: QueueEntry }) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const { id, status, message, payload, waiting } = job;
  // In milliseconds, hence the division by 1000 before it is formatted. Without a profiler the
  // time is left out.
  const start = payload.profiler?.start;
  const isInTrouble = hasFailed(job);
  const printer = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, job.printerId));
  // Finished with 1 label waiting and the lid open means held up; once the printer is READY, the
  // same job reads as printing again. A printer that isn't in the store has no status, so it
  // counts as not ready, and its job can be removed.
  const isHeldUp =
    status === STATUS.JOB_FINISHED && waiting > 0 && printer?.printerStatus !== PrinterStatus.READY;
  const color = isInTrouble ? colors.error : status === STATUS.JOB_QUEUED ? colors.primary : colors.secondary;
  return (
    <>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text variant="subtitle1">{payload.jobs.map(({ label }) => label.name).join(", ")}</Text>
          <Text variant="body2">
            {start !== undefined && `${fromSeconds(start / 1000).format("h:mm A")} | `}
            <Text variant="subtitle2" style={{ color }}>
              {getStatusText(job, isHeldUp)}
            </Text>
          </Text>
          {message !== "" && <Text variant="body2">{message}</Text>}
        </View>
        {isInTrouble || isHeldUp ? (
          <IconButton
            iconName="close-circle"
            color={colors.primary}
            accessibilityLabel={t("Remove from the queue")}
            onPress={() => dispatch(removeJob(id))}
          />
        ) : isDone(job) ? (
          <Icon name="check" size={20} color={color} style={styles.end} />
        ) : (
          <Spinner size={20} color={colors.primary} style={styles.end} />
        )}
      </View>
      <Divider />
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8, paddingLeft: 16, paddingVertical: 12 },
  texts: { flex: 1 },
  end: { marginHorizontal: 14 },
});
