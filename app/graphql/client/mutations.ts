import {
  commitMutation,
  getRequest,
  type IEnvironment,
  type MutationConfig,
  type MutationParameters,
  type PayloadError,
} from "relay-runtime";
import { getContextInfo } from "../../core/context";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { modeOf } from "./currentMode";
import { environments, localEnvironment, nameEnvironment } from "./environments";
import type { Seen } from "./seen";

/** The server or the device has answered the mutation, but not or not wholly carried it out. */
class MutationResponseError<Response = unknown> extends Error {
  override readonly name = "MutationResponseError";

  constructor(
    readonly errors: readonly PayloadError[],
    readonly response: Response,
  ) {
    super("MutationResponseError");
  }
}

type MutationOutcome<Response> =
  | { readonly response: Response; readonly error?: undefined }
  | { readonly response?: undefined; readonly error: MutationResponseError<Response> };

type AsyncConfig<Mutation extends MutationParameters> = Omit<
  MutationConfig<Mutation>,
  "onCompleted" | "onError"
>;

/** Sends a mutation with its variables as they are. Rejects when no answer came. */
export const commitMutationAsync = <Mutation extends MutationParameters>(
  config: AsyncConfig<Mutation>,
  environment: IEnvironment = localEnvironment,
): Promise<MutationOutcome<Mutation["response"]>> =>
  new Promise((resolve, reject) => {
    commitMutation<Mutation>(environment, {
      ...config,
      onCompleted: (response, errors) =>
        resolve(errors?.length ? { error: new MutationResponseError(errors, response) } : { response }),
      onError: reject,
    });
  });

type FilledIn = "clientMutationId" | "mode";
type InputOf<Mutation extends MutationParameters> = Mutation["variables"] extends { input: infer Fields }
  ? Omit<Fields, FilledIn>
  : Readonly<Record<string, unknown>>;

export interface Write<Mutation extends MutationParameters> extends Omit<
  AsyncConfig<Mutation>,
  "variables" | "cacheConfig"
> {
  /** The fields of the mutation's input. */
  readonly variables: InputOf<Mutation>;
  /** Inputs of further mutations in the same operation, complete. */
  readonly beside?: Omit<Mutation["variables"], "input">;
  readonly seen?: Seen;
  /** Sends the mutation to the server. One with "_online_" in its name goes there anyway. */
  readonly online?: boolean;
  /** Database id of the location to write for, when it isn't the current one. */
  readonly locationId?: string | null;
  /** Global id of the author, when somebody else may be signed in by now. */
  readonly personId?: string;
  /** For operations of the server whose input has no such field. */
  readonly withoutClientMutationId?: boolean;
  readonly withoutMode?: boolean;
}

type Payload<Mutation extends MutationParameters> = NonNullable<
  Mutation["response"][keyof Mutation["response"]]
>;

export interface Written<Mutation extends MutationParameters> {
  readonly payload: Payload<Mutation>;
  /** What the answer complains about beside its payload. The mutation was carried out all the same. */
  readonly errors: readonly PayloadError[];
}

/** Rejects with a message that can be shown: the server's own first one, or "Server error". */
export const commitWithId = async <Mutation extends MutationParameters>(
  {
    variables,
    beside,
    seen,
    online = false,
    locationId = getContextInfo().locationId,
    personId,
    withoutClientMutationId = false,
    withoutMode = false,
    ...config
  }: Write<Mutation>,
  clientMutationId: string,
): Promise<Written<Mutation>> => {
  const input = {
    ...variables,
    ...(!withoutClientMutationId && { clientMutationId }),
    ...(!withoutMode && { mode: modeOf(locationId) }),
  };
  const { response, error } = await commitMutationAsync<Mutation>(
    { ...config, variables: { ...beside, input }, cacheConfig: { metadata: { personId, seen } } },
    environments[nameEnvironment(getRequest(config.mutation), online)],
  ).catch(refuse);
  const payloads = Object.values(error ? error.response : response) as (Payload<Mutation> | null)[];
  const [payload] = payloads;
  return payload == null || payloads.includes(null)
    ? refuse(error)
    : { payload, errors: error?.errors ?? [] };
};

/**
 * Writes for background tasks, and what a screen notes by itself. What people save goes through `useSave`, which hands
 * its own `commit` to whatever writes.
 */
export const commitInBackground = <Mutation extends MutationParameters>(
  write: Write<Mutation>,
): Promise<Written<Mutation>> => commitWithId(write, newId());

/** Where the operation gave no data at all, the errors of the answer stand in `source`. */
interface Failure {
  readonly errors?: readonly PayloadError[] | null;
  readonly source?: Failure;
}

const errorsOf = (failure: unknown): readonly PayloadError[] => {
  const { errors, source } = (failure ?? {}) as Failure;
  return errors ?? source?.errors ?? [];
};

const refuse = (failure: unknown): never => {
  throw new Error(errorsOf(failure)[0]?.message || t("Server error"), { cause: failure });
};

/** Whether the mutation was answered with a failure. A request that got no answer is none. */
export const isRefusal = (error: unknown): boolean =>
  errorsOf((error as Error | undefined)?.cause).length > 0;
