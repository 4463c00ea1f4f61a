import type { Action, Reducer, UnknownAction } from "redux";

/** What `createAction` makes: its type, and the action that it gives. */
interface Creator<Given extends Action> {
  readonly type: string;
  (...args: never): Given;
}

interface Cases<State> {
  /** Gives the state after the action. A state is never changed, only replaced. */
  addCase<Given extends Action>(
    action: Creator<Given>,
    reduce: (state: State, action: Given) => State,
  ): Cases<State>;
}

/**
 * The toolkit's function of this name also takes reducers that change a draft of their state. Nobody here writes such,
 * and the drafts cost every action time and every start their code.
 */
export function createReducer<State>(
  initialState: State,
  describe: (cases: Cases<State>) => unknown,
): Reducer<State> {
  const reducers = new Map<unknown, (state: State, action: never) => State>();
  const cases: Cases<State> = {
    addCase({ type }, reduce) {
      reducers.set(type, reduce);
      return cases;
    },
  };
  describe(cases);
  return (state = initialState, action: UnknownAction) =>
    reducers.get(action.type)?.(state, action as never) ?? state;
}
