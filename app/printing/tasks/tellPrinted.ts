import { put, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { addToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import { finishedPrint } from "../state/printerQueue";

/** Milliseconds. Screen readers come to it when they have said what they are saying. */
const STAYS = 5000;

function* tell({ payload: { jobs = [] } }: ReturnType<typeof finishedPrint>): SagaGenerator<void> {
  const names = jobs.map(({ label }) => label.name).join(", ");
  if (!names) return;
  yield* put(addToast({ content: t("Printed: %{names}", { names }), isOnlyHeard: true, timeOut: STAYS }));
}

/** Who doesn't see a label come out hears of it, and doesn't print it again. */
export function* tellPrinted(): SagaGenerator<void> {
  yield* takeEvery(finishedPrint, tell);
}
