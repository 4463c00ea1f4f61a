/*
 * Draws the queue from the store, narrowed to one printer on request, with one PrintQueueRow per
 * job. The rows read and change the store themselves, so the drawer passes down just the job.
 * Clearing and retrying are dispatched here without a printer id. On request a list of recent
 * print times follows the jobs, which has its own selector.
 */
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, EmptyState, type PopupProps, Text } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Drawer } from "../../../components/Drawer";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import { clearTasks } from "../../../peripherals/state/deviceManager";
import { clearAllJobs, retryAllJobs, STATUS } from "../../../printing/state/printerQueue";
import { selectPrintJobs, selectRecentPrintTimes } from "../../../printing/state/printJobs";
import { SupportedRasterizers } from "../../../rendering/pipeline/LabelImage";
import { PrintQueueRow } from "./PrintQueueRow";

interface Props extends PopupProps {
  /** The device id of a printer, to show only its jobs. */
  readonly printerId?: string;
  /** Also shows how long each job took. */
  readonly showPrintTimes?: boolean;
}

/**
 * The print queue: jobs that are being printed, wait, or have failed. Its two buttons apply to the whole queue, even if
 * only a part is shown.
 */
export const PrintQueueDrawer = ({
  printerId,
  showPrintTimes = false,
  open,
  cancel,
  requestClose,
}: Props) => {
  const dispatch = useDispatch();
  // With printerId "line", a job for "line" stays and one for "pass" is left out. Without a
  // printerId all jobs pass.
  const jobs = Object.values(useSelector(selectPrintJobs)).filter(
    (job) => printerId === undefined || job.printerId === printerId,
  );
  useKeyboardAway();
  // Two stores of work are emptied: the jobs of the print queue and the tasks of the device
  // manager. Clearing the jobs alone would not touch those tasks.
  const clear = () => {
    dispatch(clearAllJobs());
    dispatch(clearTasks());
  };
  // Speaks of the jobs shown here, not of the whole queue. If just other printers have jobs, the
  // drawer says that nothing is queued and offers no clearing. With print times switched on, the
  // list replaces that message even when there are no jobs.
  const isEmpty = jobs.length === 0;
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={t("Print Queue")}
        onClose={requestClose}
        rightItem={
          !isEmpty && (
            <Button asLink onPress={clear}>
              {t("clear all")}
            </Button>
          )
        }
      />
      <Divider />
      {isEmpty && !showPrintTimes ? (
        <EmptyState
          header={t("Nothing in queue.")}
          caption={t("This is where you'll see labels awaiting to be printed.")}
        />
      ) : (
        <Drawer.Content style={styles.content}>
          {jobs.map((job) => (
            <PrintQueueRow key={job.id} job={job} />
          ))}
          {showPrintTimes && <PrintTimesList />}
        </Drawer.Content>
      )}
      {jobs.some(({ status }) => status === STATUS.JOB_ERROR) && (
        <BottomActionButton buttonText={t("Retry all")} onPress={() => dispatch(retryAllJobs())} />
      )}
    </Drawer>
  );
};

/**
 * A component of its own, so that the recent times are selected only while they are shown. The
 * selector sits within the JSX but runs unconditionally, once per render, as hooks must. A record
 * without a rasterizer is shown as drawn by Inkvel.
 */
const PrintTimesList = () => (
  <>
    <Text variant="h6" style={styles.title}>
      {t("Label Print Times")}
    </Text>
    <Divider />
    {useSelector(selectRecentPrintTimes).map(
      ({ id, rasterizer = SupportedRasterizers.Inkvel, labelName, totalJobTime }) => (
        <Fragment key={id}>
          <View style={styles.time}>
            <View style={styles.name}>
              <Text variant="subtitle1">{labelName}</Text>
              <Text variant="body2">{`${t("Rasterizer:")} ${rasterizer}`}</Text>
              <Text variant="caption" style={styles.id}>
                {id}
              </Text>
            </View>
            <Text>{t("%{milliseconds} ms", { milliseconds: totalJobTime })}</Text>
          </View>
          <Divider />
        </Fragment>
      ),
    )}
  </>
);

const styles = StyleSheet.create({
  content: { padding: 0, gap: 0 },
  title: { padding: 16 },
  time: { flexDirection: "row", alignItems: "center", gap: 16, paddingHorizontal: 16, paddingVertical: 8 },
  name: { flex: 1 },
  id: { fontStyle: "italic" },
});
