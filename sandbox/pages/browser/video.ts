/** Plays a film of its own making: the video's title, and a bar that runs for a minute. */
const video = document.querySelector('video');
const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
const context = canvas.getContext('2d');
const started = performance.now();

function draw(): void {
  if (!context || !video) return;
  const seconds = ((performance.now() - started) / 1000) % 60;
  context.fillStyle = '#17456b';
  context.fillRect(0, 0, 640, 360);
  context.fillStyle = '#cce7f6';
  context.beginPath();
  context.arc(320, 130, 46 + 8 * Math.sin(seconds * 5), 0, 7);
  context.fill();
  context.fillRect(40, 310, (560 * seconds) / 60, 8);
  context.font = '26px sans-serif';
  context.textAlign = 'center';
  context.fillText(video.title, 320, 240, 600);
  requestAnimationFrame(draw);
}

draw();
if (video) video.srcObject = canvas.captureStream(25);
