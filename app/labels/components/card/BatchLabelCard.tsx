/*
 * Draws the tile of a batch and starts its print. The labels with a template, taken from the Relay
 * fragment, decide the tile's marker, status and picture. A tap or long press fetches their
 * details, has the action authenticated and then either opens the flow for inputs or prints at
 * once. Whatever fails on this way ends in one handler.
 */
import { useSelector } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { usePromisePortal } from "../../../components";
import type { State } from "../../../core/store/state";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectLabelCardSize } from "../../../state/settings/selectors";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import { needsInput } from "../../printing/PrintRequest";
import { selectStatusForLabel } from "../printers/printerOfSize";
import type { BatchLabelCard_batch$key } from "./__generated__/BatchLabelCard_batch.graphql";
import { correctColor } from "./colors";
import { LabelCard } from "./LabelCard";
import { tellFailedPress } from "./tellFailedPress";

/**
 * Relay hands the component only the fields named here, so one that the tile newly reads must be
 * added.
 */
const batchFragment = graphql`
  fragment BatchLabelCard_batch on LabelBatch {
    name
    category {
      id
      color
    }
    labels {
      id
      name
      requiresInput
      template {
        id
        width
        height
        glyphor
        requiresInput
        requiresAuth
        media {
          id
        }
      }
      category {
        id
        color
      }
      imageFile {
        id
        fileURI
      }
      product {
        id
        name
      }
    }
    printCollated
    autoPrintOnAptCompleted
  }
`;

interface Props {
  readonly batch: BatchLabelCard_batch$key;
  /** The place of the tile, for the log. */
  readonly source?: string;
}

/** The tile of a batch. A tap prints one of each of its labels. */
export const BatchLabelCard = ({ batch: key, source }: Props) => {
  const batch = useFragment(batchFragment, key);
  const labelCardSize = useSelector(selectLabelCardSize);
  const { authenticateLabelAction, fetchLabelDetails, printLabels } = useLabelPrinting();
  const { showPortalAsync } = usePromisePortal();
  const { name, category, labels: found, printCollated, autoPrintOnAptCompleted } = batch;
  // Labels without a template are left out, since the printer's status and the print depend on it.
  // A missing list counts as an empty one.
  const labels = (found ?? []).flatMap((label) =>
    label.template ? [{ ...label, name: label.name ?? "", template: label.template }] : [],
  );
  // Only for the marker on the tile. The press decides again, from the fetched details.
  const requiresInput = labels.some(needsInput);
  // With the statuses ready, paused, ready the tile shows paused; if all are ready, it shows the
  // first. Without labels there is no status. The selector returns a single status rather than the
  // list, which would be a new array each time and cause needless renders.
  const printerStatus = useSelector((state: State) => {
    const statuses = labels.map(({ template }) => selectStatusForLabel(template)(state));
    // One printer that isn't ready holds up the whole batch.
    return statuses.find((status) => status !== PrinterStatus.READY) ?? statuses[0];
  });

  const press = async (isLongPress: boolean): Promise<void> => {
    // The details are fetched side by side, and if one fetch fails, nothing is printed.
    const detailed = await Promise.all(labels.map(fetchLabelDetails));
    // Comes before both ways below, so a rejection here stops the flow as well as the direct
    // print.
    await authenticateLabelAction(detailed);
    const isCollated = printCollated ?? false;
    // A long press opens the flow even if no label asks for anything.
    if (detailed.some(needsInput) || isLongPress)
      await openAtPrintTime(showPortalAsync, {
        label: detailed,
        isCollated,
        autoPrintOnAptCompleted,
      });
    else await printLabels({ labels: detailed, count: 1, source, isCollated });
  };
  // Makes the handlers for both kinds of press. Nothing awaits the promise of a press, so its
  // errors must be caught here.
  const start = (isLongPress: boolean) => () => {
    press(isLongPress).catch(tellFailedPress("LABEL_BATCH_NOT_OPENED"));
  };
  // The batch brings no picture of its own, so the tile shows the first one found among its
  // labels.
  return (
    <LabelCard
      isBatchLabel
      text={name ?? ""}
      categoryColor={correctColor(category?.color)}
      imageUri={labels.find(({ imageFile }) => imageFile?.fileURI)?.imageFile?.fileURI}
      requiresInput={requiresInput}
      labelCardSize={labelCardSize}
      printerStatus={printerStatus}
      onPress={start(false)}
      onLongPress={start(true)}
    />
  );
};
