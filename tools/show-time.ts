/** Says what goes on; a terminal also shows for how long already. Answers what ends it. */
export function showTime(text: string): () => void {
  const start = performance.now();
  const time = (): string => `${Math.round((performance.now() - start) / 1000)} s`;
  if (!process.stdout.isTTY) {
    console.log(`${text} …`);
    return () => console.log(`Done after ${time()}.`);
  }
  const draw = (): boolean => process.stdout.write(`\r${text}: ${time()}`);
  draw();
  const clock = setInterval(draw, 1000);
  return () => {
    clearInterval(clock);
    draw();
    console.log();
  };
}
