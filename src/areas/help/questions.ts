/*
 * Holds fixed questions and their answers as plain data, in groups that carry an icon and a title
 * for display.
 */
import type { IconName } from '@/styles/icons'

interface QuestionGroup {
  icon: IconName
  title: string
  questions: { title: string; content: string }[]
}

export const questionGroups: QuestionGroup[] = [
  {
    icon: 'question-circle',
    title: '其他问题',
    questions: [
      { title: '如何退出登录？', content: '在“我的”中打开“应用设置”，点击“退出登录”并确定。' },
      { title: '如何修改头像？', content: '在“我的”中点击头像，再点击“选择头像”，调整好选框后提交。' },
      { title: '如何修改密码？', content: '在“我的”中打开“应用设置”，点击“修改密码”，填写旧密码和新密码后提交。' },
    ],
  },
]
