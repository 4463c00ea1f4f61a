import type { Store } from "redux";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectCloudPrinters } from "../../peripherals/state/printers";
import { getPlace } from "../../printing/queue/getPrintObject";
import { addOnHand } from "../../printing/queue/onHand";
import { selectLocationId } from "../../state/auth/deviceAuth";
import type { Person } from "../../state/auth/person";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { splitLabels } from "./choosePrinters";
import type { cloudPrintLabels as cloudPrint } from "./cloudPrint";
import { fetchLabelDetails, type LabelKey } from "./fetchLabelDetails";
import { printLocally, type Refusals } from "./localPrint";
import { LoginRefused } from "./LoginRefused";
import type { Label, PrintRequest } from "./PrintRequest";
import { untilPrintersAreFound } from "./waitForPrinters";

type Secured = { readonly template: Pick<Label["template"], "requiresAuth"> };

/** The functions with which screens print labels. */
export interface LabelPrinting {
  /**
   * Gives the signed-in person, if there is one. Fails with `LoginRefused` when a label needs a login and nobody signs
   * in.
   */
  readonly authenticateLabelAction: (
    labels: Secured | readonly Secured[],
  ) => Promise<Partial<Person> | undefined>;
  /** Gives true when all labels were accepted. Otherwise the person has been told why not. It never fails. */
  readonly printLabels: (request: PrintRequest) => Promise<boolean>;
  /** Reads a screen's label as it is now. Fails if the label or its template was withdrawn. */
  readonly fetchLabelDetails: (label: LabelKey) => Promise<Label>;
}

interface Surroundings {
  readonly store: Pick<Store<State>, "getState" | "dispatch" | "subscribe">;
  /** Gives null when somebody cancels it. */
  readonly login: () => Promise<Person | null>;
  readonly refusals: Refusals;
  readonly cloudPrintLabels: typeof cloudPrint;
}

/** The one way in which screens print labels. It keeps nothing from one print to the next. */
export function createLabelPrinting({
  store,
  login,
  refusals,
  cloudPrintLabels,
}: Surroundings): LabelPrinting {
  const authenticateLabelAction: LabelPrinting["authenticateLabelAction"] = async (labels) => {
    const list = Array.isArray(labels) ? (labels as readonly Secured[]) : [labels as Secured];
    const person = selectAuthedPerson(store.getState());
    if (person.id) return person;
    if (!list.some(({ template }) => template.requiresAuth)) return undefined;
    const signedIn = await login();
    if (!signedIn) throw new LoginRefused();
    return signedIn;
  };

  /** Another device doesn't know what its labels are for, so this one counts them. */
  const printElsewhere = async ({ labels, count, countsAsOnHand }: PrintRequest) => {
    const outcome = await cloudPrintLabels(labels, count);
    if (outcome.success && countsAsOnHand) await addOnHand(labels, count);
    return outcome;
  };

  const print = async (request: PrintRequest): Promise<boolean> => {
    // Somebody else may be signed in by the time the printers are found.
    const place = await getPlace();
    await untilPrintersAreFound(store);
    const state = store.getState();
    const { local, cloud } = splitLabels(request.labels, {
      printers: selectZebraPrinters(state),
      cloudPrinters: selectCloudPrinters(state),
      selectedPrinter: request.selectedPrinter?.[0],
    });
    const results = await Promise.all([
      printLocally({ ...request, labels: local }, place, store, refusals),
      printElsewhere({ ...request, labels: cloud }),
    ]);
    return results.every(({ success }) => success);
  };

  return {
    authenticateLabelAction,
    async printLabels(request) {
      try {
        await authenticateLabelAction(request.labels);
        return await print(request);
      } catch (error) {
        if (error instanceof LoginRefused) return false;
        logLabels.error("LABELS_NOT_PRINTED", error);
        refusals.failed();
        return false;
      }
    },
    fetchLabelDetails: (label) => fetchLabelDetails(label, selectLocationId(store.getState()) ?? ""),
  };
}
