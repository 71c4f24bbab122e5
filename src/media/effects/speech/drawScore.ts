const MOST = 100;
const WIDTH = 200;

/** A drawing for developers, to see why speech isn't noticed: one line for each score, the newest at the bottom. */
export function drawScore(score: number): void {
  let graph = document.getElementById('graph');
  if (!graph) {
    graph = document.createElement('div');
    graph.id = 'graph';
    Object.assign(graph.style, {
      position: 'fixed',
      right: '0',
      top: '0',
      width: `${WIDTH}px`,
      height: `${MOST}px`,
      zIndex: '9999',
      background: 'black',
      pointerEvents: 'none',
    });
    document.body.append(graph);
  }
  if (graph.childElementCount >= MOST) graph.firstElementChild?.remove();
  const bar = document.createElement('div');
  Object.assign(bar.style, { width: `${WIDTH * score}px`, height: '1px', background: 'lime' });
  graph.append(bar);
}
