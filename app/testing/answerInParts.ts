/** An answer whose parts are only made when the one before has been read. It ends when its request is cut off. */
export const answerInParts = (parts: AsyncGenerator<Uint8Array>, signal?: AbortSignal | null): Response =>
  new Response(
    new ReadableStream<Uint8Array>(
      {
        async pull(controller) {
          const { done, value } = await parts.next();
          signal?.throwIfAborted();
          if (done) controller.close();
          else controller.enqueue(value);
        },
      },
      { highWaterMark: 0 },
    ),
  );
