import { useContext, useMemo } from "react";
import { commitMutation, type Disposable, type MutationConfig, type MutationParameters } from "relay-runtime";
import { getContextInfo } from "../../core/context";
import { newId } from "../../core/uuid";
import { modeOf } from "./currentMode";
import { EnvironmentContext } from "./EnvironmentContext";
import { commitMutationAsync, type MutationOutcome } from "./mutations";

type FilledIn = "clientMutationId" | "mode";
type InputOf<Mutation extends MutationParameters> = Mutation["variables"] extends { input: infer Fields }
  ? Omit<Fields, FilledIn>
  : Readonly<Record<string, unknown>>;

export interface CommitConfig<Mutation extends MutationParameters> extends Omit<
  MutationConfig<Mutation>,
  "variables"
> {
  /** The fields of the mutation's input. */
  readonly variables?: InputOf<Mutation>;
  /** Sends it to the server. An operation with "_online_" in its name goes there anyway. */
  readonly online?: boolean;
}

export interface MutationOptions {
  /** Database id of the location to write for, when it isn't the current one. */
  readonly locationId?: string;
  readonly includeClientMutationId?: boolean;
  readonly includeMode?: boolean;
}

interface MutationCommits {
  /** Errors of the answer come to `onCompleted`, as its second argument; without an answer `onError` is called. */
  commitMutation<Mutation extends MutationParameters>(config: CommitConfig<Mutation>): Disposable;
  /** The same as a promise. It rejects when no answer came. */
  commitMutationAsync<Mutation extends MutationParameters>(
    config: Omit<CommitConfig<Mutation>, "onCompleted" | "onError">,
  ): Promise<MutationOutcome<Mutation["response"]>>;
}

export const useMutation = ({
  locationId,
  includeClientMutationId = true,
  includeMode = true,
}: MutationOptions = {}): MutationCommits => {
  const { local, online } = useContext(EnvironmentContext);
  return useMemo(() => {
    const complete = (variables: object | undefined) =>
      variables && {
        input: {
          ...variables,
          ...(includeClientMutationId && { clientMutationId: newId() }),
          ...(includeMode && { mode: modeOf(locationId ?? getContextInfo().locationId) }),
        },
      };
    return {
      commitMutation: ({ online: isOnline, variables, ...config }) =>
        commitMutation(isOnline ? online : local, { ...config, variables: complete(variables) ?? {} }),
      commitMutationAsync: ({ online: isOnline, variables, ...config }) =>
        commitMutationAsync({ ...config, variables: complete(variables) ?? {} }, isOnline ? online : local),
    };
  }, [local, online, locationId, includeClientMutationId, includeMode]);
};
