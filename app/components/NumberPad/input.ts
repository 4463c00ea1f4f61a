/** Whether the input may hold this number, which the next digit would make of it. */
export type Validator = (candidate: number) => boolean;

/** Takes the next text, or a function that makes it from the one before. */
type SetInput = (input: string | ((previous: string) => string)) => void;

const getNewInputValue =
  (digit: number, validator?: Validator) =>
  (previous: string): string => {
    const candidate = `${previous}${digit}`;
    return !validator || validator(Number(candidate.replace(",", "."))) ? candidate : previous;
  };

export const addInput =
  (setInput: SetInput, validator?: Validator) =>
  (digit: number): void =>
    setInput(getNewInputValue(digit, validator));

export const clearInput = (setInput: SetInput) => (): void => setInput("");

export const deleteInput = (setInput: SetInput) => (): void => setInput((previous) => previous.slice(0, -1));
