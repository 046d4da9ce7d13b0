/** Once the coming frame is on the screen: a task queued from a frame's callback runs after that frame's paint. */
export const painted = () => new Promise<void>((done) => requestAnimationFrame(() => setTimeout(done)))
