import type { Store } from "redux";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectCloudPrinters } from "../../peripherals/state/printers";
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

/** What screens do with labels. */
export interface LabelPrinting {
  /** Gives who is signed in, if anybody. Fails with `LoginRefused` when a label asks for a login and there is none. */
  readonly authenticateLabelAction: (
    labels: Secured | readonly Secured[],
  ) => Promise<Partial<Person> | undefined>;
  /** True when all of it was accepted for printing. Otherwise the person has been told why not. Never fails. */
  readonly printLabels: (request: PrintRequest) => Promise<boolean>;
  /** A label of a screen, with what it is drawn from. Fails for one that is gone. */
  readonly fetchLabelDetails: (label: LabelKey) => Promise<Label>;
}

interface Surroundings {
  readonly store: Pick<Store<State>, "getState" | "dispatch" | "subscribe">;
  /** Null when it was cancelled. */
  readonly login: () => Promise<Person | null>;
  readonly refusals: Refusals;
  readonly cloudPrintLabels: typeof cloudPrint;
}

/** The one way in which screens print labels. It keeps nothing between two prints. */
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

  const print = async (request: PrintRequest, personId: string | undefined): Promise<boolean> => {
    await untilPrintersAreFound(store);
    const state = store.getState();
    const { local, cloud } = splitLabels(request.labels, {
      printers: selectZebraPrinters(state),
      cloudPrinters: selectCloudPrinters(state),
      selectedPrinter: request.selectedPrinter?.[0],
    });
    const results = await Promise.all([
      printLocally({ ...request, labels: local }, personId, store, refusals),
      cloudPrintLabels(cloud, request.count),
    ]);
    return results.every(({ success }) => success);
  };

  return {
    authenticateLabelAction,
    async printLabels(request) {
      try {
        const person = await authenticateLabelAction(request.labels);
        return await print(request, person?.id);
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
