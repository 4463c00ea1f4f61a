import { buffers, type Channel, channel } from "redux-saga";
import { graphql } from "relay-runtime";
import { actionChannel, call, fork, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { logLists } from "../../../core/logging";
import { STORAGE_KEY } from "../../../core/storageKeys";
import { newId } from "../../../core/uuid";
import { commitInBackground } from "../../../graphql/client/mutations";
import { createQueue } from "../../../platform/createQueue";
import { keyValue } from "../../../platform/keyValue";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { enqueueListGenerationJobs, type ListGenerationRequest } from "../../state/listGeneration";
import type { listGenerationMutation } from "./__generated__/listGenerationMutation.graphql";
import { setListDisplay } from "./listDisplay";

// Lists that somebody asked for are made one after the other, while the person goes on. A request is stored until its
// list exists: one that was interrupted or has failed is tried again at the next start in its location.

interface Job extends ListGenerationRequest {
  readonly jobId: string;
}

const mutation = graphql`
  mutation listGenerationMutation($input: CreateListInstanceInput!) {
    createListInstance(input: $input) {
      listInstance {
        id
      }
    }
  }
`;

function parseJobs(text: string | null): readonly Job[] {
  try {
    const jobs: unknown = JSON.parse(text ?? "[]");
    if (!Array.isArray(jobs)) throw new Error("The stored jobs are no list");
    return jobs as readonly Job[];
  } catch (error) {
    logLists.error("LIST_GENERATION_JOBS_UNREADABLE", error);
    return [];
  }
}

/** The requests of all locations, in the order in which they came. */
class StoredJobs {
  private jobs: readonly Job[] = [];
  private isRead = false;
  private readonly inTurn = createQueue();

  get all(): readonly Job[] {
    return this.jobs;
  }

  load(): Promise<void> {
    return this.attempt(() => this.read());
  }

  add(jobs: readonly Job[]): Promise<void> {
    this.jobs = [...this.jobs, ...jobs];
    return this.attempt(() => this.write());
  }

  remove({ jobId }: Job): Promise<void> {
    this.jobs = this.jobs.filter((job) => job.jobId !== jobId);
    return this.attempt(() => this.write());
  }

  private async read(): Promise<void> {
    const text = await keyValue.get(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE);
    this.jobs = [...parseJobs(text), ...this.jobs];
    this.isRead = true;
  }

  private async write(): Promise<void> {
    // Reads the stored requests first if that has failed before, so as not to overwrite them.
    if (!this.isRead) await this.read();
    await keyValue.set(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE, JSON.stringify(this.jobs));
  }

  private async attempt(work: () => Promise<void>): Promise<void> {
    try {
      await this.inTurn(work);
    } catch (error) {
      logLists.error("LIST_GENERATION_JOBS_NOT_STORED", error);
    }
  }
}

const createList = ({ input, locationId }: Job) =>
  commitInBackground<listGenerationMutation>({ mutation, variables: input, locationId });

function* work(waiting: Channel<Job>, stored: StoredJobs): SagaGenerator<never> {
  for (;;) {
    const job = yield* take(waiting);
    try {
      yield* call(createList, job);
      yield* call(() => stored.remove(job));
      if (stored.all.length === 0) yield* setListDisplay();
    } catch (error) {
      logLists.error("LIST_GENERATION_FAILED", error);
    }
  }
}

/** Begins when the location's data are on the device, and runs as long as the application. */
export function* listGeneration(): SagaGenerator<never> {
  // Keeps requests that come while the stored ones are read.
  const requests = yield* actionChannel(enqueueListGenerationJobs, buffers.expanding());
  const stored = new StoredJobs();
  yield* call(() => stored.load());
  const locationId = yield* select(selectLocationId);
  const waiting = yield* call(channel<Job>, buffers.expanding<Job>());
  for (const job of stored.all) if (job.locationId === locationId) yield* put(waiting, job);
  yield* fork(work, waiting, stored);
  for (;;) {
    const { payload } = yield* take(requests);
    const jobs = payload.map((request) => ({ ...request, jobId: newId() }));
    yield* call(() => stored.add(jobs));
    for (const job of jobs) yield* put(waiting, job);
  }
}
