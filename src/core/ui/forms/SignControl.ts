import { Consts } from '#core/consts/Consts';
import { Point } from '#core/math/Point';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { bindLabel } from '#core/ui/common/bindLabel';

/** Takes a signature, drawn with one finger, a pen or a mouse. It is valid when there is a line. */
export class SignControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(SignControl, 'core.ui.SignControl');
  }

  static readonly SIGN_CANVAS_PARAMS: Partial<CanvasRenderingContext2D> = {
    strokeStyle: '#1C0A4B',
    lineWidth: 3,
    lineJoin: 'round',
  };
  static readonly SIGN_CANVAS_ID: string = 'signCanvas';
  static readonly SIGN_CLEAR_BUTTON_ID: string = 'clearButton';

  static {
    Consts.copyTo(SignControl);
  }

  private m_vectorsData: Point[][] = [[]];
  private m_canvas!: HTMLCanvasElement;
  /** The fingers on the surface, or the mouse whose button is held. */
  private readonly m_pointers = new Set<number>();
  private readonly m_sizeObserver = new ResizeObserver(() => this.resize());
  private readonly m_onRelease = (event: PointerEvent) => this.onRelease(event);

  override onCreated(): void {
    super.onCreated();
    this.m_canvas = this.jq(SignControl.SIGN_CANVAS_ID)[0] as HTMLCanvasElement;
    bindLabel(this.m_$dom, this.m_canvas, () => {});
    this.m_canvas.addEventListener('pointerdown', (event) => this.onPress(event));
    this.m_canvas.addEventListener('pointermove', (event) => this.onMove(event));
    this.m_canvas.addEventListener('pointerleave', () => {
      if (this.m_pointers.size) this.m_vectorsData.push([]);
    });
    for (const type of ['pointerup', 'pointercancel'] as const)
      document.addEventListener(type, this.m_onRelease);
    this.ui(SignControl.SIGN_CLEAR_BUTTON_ID)?.on('vclick', () => this.clear());
    this.m_sizeObserver.observe(this.m_canvas.parentElement!);
    this.clear();
  }

  override remove(): void {
    super.remove();
    this.m_sizeObserver.disconnect();
    for (const type of ['pointerup', 'pointercancel'] as const)
      document.removeEventListener(type, this.m_onRelease);
  }

  /** The strokes, in pixels from the upper left corner. The last one may be empty. */
  getVectorsData(): Point[][] {
    return this.m_vectorsData;
  }

  clear(): void {
    this.m_vectorsData = [[]];
    this.paint();
    this.validate();
  }

  override doValidate(): boolean {
    return this.m_vectorsData.some((stroke) => stroke.length > 1);
  }

  private onPress(event: PointerEvent): void {
    if (event.button !== 0) return;
    // A stroke is no swipe over the page, and selects nothing.
    event.stopPropagation();
    event.preventDefault();
    this.m_pointers.add(event.pointerId);
    if (this.m_pointers.size === 1 && this.m_vectorsData.at(-1)!.length) this.m_vectorsData.push([]);
  }

  /** Two fingers enlarge the page. */
  private onMove(event: PointerEvent): void {
    if (this.m_pointers.size !== 1 || !this.m_pointers.has(event.pointerId)) return;
    const { left, top } = this.m_canvas.getBoundingClientRect();
    this.m_vectorsData.at(-1)!.push(new Point(event.clientX - left, event.clientY - top));
    this.paint();
  }

  private onRelease({ pointerId }: PointerEvent): void {
    if (this.m_pointers.delete(pointerId)) this.validate();
  }

  /** Gives the surface the pixels of its place, which empties it. */
  private resize(): void {
    const { clientWidth, clientHeight } = this.m_canvas.parentElement!;
    this.m_canvas.width = clientWidth * devicePixelRatio;
    this.m_canvas.height = clientHeight * devicePixelRatio;
    this.paint();
  }

  private paint(): void {
    const context = this.m_canvas.getContext('2d')!;
    // Safari 16 can't reset it.
    context.setTransform(devicePixelRatio, 0, 0, devicePixelRatio, 0, 0);
    context.clearRect(0, 0, this.m_canvas.width, this.m_canvas.height);
    context.beginPath();
    Object.assign(context, SignControl.SIGN_CANVAS_PARAMS);
    for (const [first, ...points] of this.m_vectorsData) {
      if (first) context.moveTo(first.x, first.y);
      for (const { x, y } of points) context.lineTo(x, y);
    }
    context.stroke();
  }
}

export type ISignControl = SignControl;
