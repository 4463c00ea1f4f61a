import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Divider, Icon, IconButton, Text, useAppTheme } from "../../../components";
import { Spinner } from "../../../components/Spinner";
import type { State } from "../../../core/store/state";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { type QueueEntry, removeJob, STATUS } from "../../../printing/state/printerQueue";
import { getHoldUp } from "../../../printing/status/holdUps";

const getStatusText = (status: QueueEntry["status"], isWaiting: boolean): string => {
  if (isWaiting) return t("Waiting in the printer");
  switch (status) {
    case STATUS.JOB_ERROR:
      return t("Failed");
    case STATUS.JOB_QUEUED:
      return t("Pending");
    case STATUS.JOB_RUNNING:
    case STATUS.JOB_SENT_TO_PRINTER:
      return t("Printing");
    case STATUS.JOB_FINISHED:
      return t("Done");
  }
};

export const PrintQueueRow = ({ job }: { readonly job: QueueEntry }) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const { id, status, message, payload } = job;
  const start = payload.profiler?.start;
  const hasFailed = status === STATUS.JOB_ERROR;
  const isDone = status === STATUS.JOB_FINISHED;
  const printer = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, job.printerId));
  const isWaiting = isDone && getHoldUp(printer?.printerStatus) !== undefined;
  const color = hasFailed ? colors.error : status === STATUS.JOB_QUEUED ? colors.primary : colors.secondary;
  return (
    <>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text variant="subtitle1">{payload.jobs.map(({ label }) => label.name).join(", ")}</Text>
          <Text variant="body2">
            {start !== undefined && `${fromSeconds(start / 1000).format("h:mm A")} | `}
            <Text variant="subtitle2" style={{ color }}>
              {getStatusText(status, isWaiting)}
            </Text>
          </Text>
          {message !== "" && <Text variant="body2">{message}</Text>}
        </View>
        {hasFailed ? (
          <IconButton
            iconName="close-circle"
            color={colors.primary}
            accessibilityLabel={t("Remove from the queue")}
            onPress={() => dispatch(removeJob(id))}
          />
        ) : isDone && !isWaiting ? (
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
